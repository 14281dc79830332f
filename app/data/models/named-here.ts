/**
 * For `parse`: fields whose names this client has chosen, as no agreement with the backend fixes them. Says once which of
 * them its records lack.
 */
export function namedHere<K extends string>(kind: string, ...fields: K[]) {
  let isTold = false;
  return (record: Partial<Record<K, unknown>>): void => {
    const missing = fields.filter((field) => record[field] === undefined);
    if (isTold || missing.length === 0) return;
    isTold = true;
    console.error(
      `The backend's records of '${kind}' have no ${missing.join(', ')}: send these fields under the names that README.md lists below "Publish it".`,
    );
  };
}
