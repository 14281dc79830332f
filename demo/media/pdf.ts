/** A document of one page with a title. */
export function pdf(title: string): Buffer {
  // Letters outside Latin-1 would need a font of their own.
  const text = title.replace(/[^\x20-\xff]/g, '?').replace(/[\\()]/g, '\\$&');
  // `page.length` below is the stream's length in bytes only because each character left in the
  // text fits one Latin-1 byte.
  const page = `BT /F1 28 Tf 60 740 Td (${text}) Tj /F1 12 Tf 0 -40 Td (A sample file.) Tj ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R
    /Resources << /Font << /F1 5 0 R >> >> >>`,
    `<< /Length ${page.length} >>\nstream\n${page}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Bold /Encoding /WinAnsiEncoding >>',
  ];

  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    // The table needs the byte offset at which each object starts, so it is noted before the
    // object is appended.
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  // Five objects and the free entry 0 make 6.
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`;
  const end = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  // Another encoding, such as UTF-8, could shift the offsets.
  return Buffer.from(file + table + end, 'latin1');
}
