/*
 * Fills a file store and a geometry collection with pictures, videos and PDFs for the sites, plans
 * and libraries, plus the shapes drawn over site plans. Files are filed under group strings built
 * from the ids of projects, plans and cameras, so a group must be spelled exactly as its users
 * spell it. The nested helpers share the store, the collection and a running photo number, which
 * makes the order of the calls part of the result.
 */
import type { FileRecord } from '@api/records/file.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import { PlanType } from '@api/records/plan.record';
import { Collection } from '../support/collection';
import { moment } from '../support/dates';
import { FileStore, type Content } from '../support/file-store';
import { pdfPage } from '../support/pdf';
import { LIBRARY_PICTURES } from './libraries';
import { onSheet, plotOutline, sitePhoto, sitePlan, siteVideo } from './pictures';
import { planId, type makePlans } from './plans';
import { SCHOOL, SCHOOL_BUILDING, type Sites } from './sites';

export function makeFiles(sites: Sites, plans: ReturnType<typeof makePlans>) {
  const files = new FileStore();
  const geometries = new Collection<GeometryRecord>();
  // Supplies both the id and the picture of a photo, so a photo call inserted early renumbers all
  // later ones: the fourth call gives photo-0004.
  let photos = 0;

  // Has to be stored before the loop, because drawSite puts the url of this one file into the
  // video marker of every pictured project.
  const video = add('site-video', 'site-videos', 'camera.webm', 300, siteVideo);
  const pictured = sites.projects.filter((row) => !row.parentId).slice(0, 3);
  for (const project of pictured) {
    const plan = add(`operation-picture-${project.id}`, operationPicture(project.id), 'plan.png', 300, sitePlan);
    drawSite(
      project.id,
      plan,
      sites.projects.filter((row) => row.parentId === project.id),
    );
  }
  photo(`scene${SCHOOL}-${cameraId(SCHOOL)}`, 3);

  const check = planId(PlanType.Daily, 'filled');
  // Came from the office: there the record and its content are named apart.
  photo(`scene-${SCHOOL_BUILDING}-${check}`, 0, { uniqueId: 'office-photo-0001' });
  for (const problem of plans.problems.rows) photo(problem.groupId!, 0);

  const done = `scene-${SCHOOL_BUILDING}-${planId(PlanType.Daily, 'done')}`;
  for (const daysAgo of [20, 20, 21]) photo(done, daysAgo);
  // The name given here replaces the one that photo derives from the id, while the id keeps its
  // running number.
  photo(done, 21, { name: 'remove.jpg' });
  add('scene-video-0001', done, 'a.mp4', 21, siteVideo);

  const state = `setting-state${SCHOOL_BUILDING}state-0001`;
  photo(state, 2);
  add('state-attachment-0001', state, '停工报告.pdf', 2, () => pdfPage('停工报告', ['现场已停止施工，临边洞口已封闭，值守人员已安排。']));
  photo(LIBRARY_PICTURES, 200);

  // One string serves as both id and group; uniqueId is set apart from them.
  const table = `supervisionjlb_${planId(PlanType.Daily, 'done')}_pdf`;
  add(table, table, '监督记录表.pdf', 20, longRecordTable, { uniqueId: 'record-table-0001' });

  return { files, geometries };

  // The extra fields are spread last, so a caller can replace any default, even the user or the
  // time.
  function add(id: string, group: string, name: string, daysAgo: number, content: Content, more: Partial<FileRecord> = {}): FileRecord {
    return files.store({ id, group, name, description: '', uid: 1001, creationTime: moment(daysAgo, '00:20:00'), ...more }, content);
  }

  function photo(group: string, daysAgo: number, more?: Partial<FileRecord>): void {
    const number = ++photos;
    const id = `photo-${String(number).padStart(4, '0')}`;
    add(id, group, `${id}.jpg`, daysAgo, () => sitePhoto(number), more);
  }

  // Ties every shape to the plan by the plan's uniqueId and group, so the plan must be stored
  // first. What extend holds depends on the kind: nothing for the camera, the file's url for the
  // video, the engineering's id for an outline. The position among the engineerings picks the
  // plot: the third gets plotOutline(2).
  function drawSite(projectId: string, plan: FileRecord, engineerings: { id: string; name: string }[]): void {
    const draw = (id: string, aliasName: string, kind: string, geometry: object, extend = '') =>
      geometries.save({
        id,
        uniqueId: plan.uniqueId,
        group: plan.group,
        aliasName,
        geometry: JSON.stringify({ type: 'Feature', properties: { kind }, geometry }),
        extend,
      });
    draw(cameraId(projectId), '大门摄像头', 'camera', { type: 'Point', coordinates: onSheet(610, 800) });
    draw(`video-${projectId}`, '塔吊视频', 'video', { type: 'Point', coordinates: onSheet(610, 250) }, video.url);
    for (const [index, { id, name }] of engineerings.entries()) {
      draw(`outline-${id}`, name, 'outline', { type: 'Polygon', coordinates: [plotOutline(index)] }, id);
    }
  }
}

/** The record of a check that went through a building room by room: several pages. */
function longRecordTable(): Promise<Buffer> {
  // Six storeys times four sides make 24 places with two lines each; with the two heading lines
  // that is 50 lines.
  const places = ['一', '二', '三', '四', '五', '六'].flatMap((floor) => ['东', '南', '西', '北'].map((side) => `${floor}层${side}侧`));
  const finding = '临边洞口防护、脚手架连墙件、配电箱及开关箱、消防器材和安全警示标志均已逐项查看，发现的问题已当场告知施工单位。';
  return pdfPage('监督记录表', [
    'Form KS-JD-01',
    '工程名称：中心小学教学楼',
    ...places.flatMap((place) => [`检查部位：${place}`, `检查情况：${finding}`]),
  ]);
}

/**
 * The camera's shape and the group of its photo both contain this id, so both take it from here.
 */
function cameraId(projectId: string): string {
  return `camera-${projectId}`;
}

/** The file group of a project's operation picture. */
export function operationPicture(projectId: string): string {
  // An id 'abcdefghij' gives 'abcdefg-abcdefghij'.
  return `${projectId.slice(0, 7)}-${projectId}`;
}
