export interface FontStyle {
  font_data: { url: string; font_family: string };
}

/** Reads what may come as JSON text; an empty or unreadable one must not keep an event from opening. */
export function readFontStyle(value: FontStyle[] | string | null): FontStyle[] {
  if (typeof value !== 'string') return value ?? [];
  try {
    const parsed: unknown = JSON.parse(value);
    return Array.isArray(parsed) ? (parsed as FontStyle[]) : [];
  } catch {
    return [];
  }
}
