/** The enterprise id of the supervision station, under which the server knows its teams. */
export const STATION = 'QXBUR07001';

/** Projects and their units are kept under the root organisation of the station's district. */
export function regionEnterpriseId(enterpriseId: string): string {
  return enterpriseId === 'QXBUR07' ? 'QXBUR07000' : enterpriseId;
}
