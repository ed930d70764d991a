/** Shown in place of a picture for a video file. */
const VIDEO_PICTURE =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAFoAAABaCAAAAAAdwx7eAAAAiklEQVR42u3X2w3AIAxDUabr/hu5G0ASZKlWLwMc8ZGX12N7CxoaGhoaGhr6h7SMtGSkZaRneJGe4GVaRrqNd+gm3qNlpDt4m67jA1pGuojP6BI+pWWkz/gFfcKvaBnpLX5Lb/DP/jqwQgK7MW/yBW6ZwI2edz0FXqqBqSAwgZF2oaGhoaGhofPoF/xZdqiZnVZnAAAAAElFTkSuQmCC';

/** What holds where the deployment says nothing else. */
export const BUILT_IN_CONFIGURATION: Readonly<Record<string, unknown>> = {
  name: '工程质量',
  'password:tip': '',
  'auth:setting:password': true,
  level: 29,
  'measure:select:region': 64048575,
  'measure:select:biz1': 1048575,
  'library:select:filterTarget': null,
  'party:name': '甲方',
  'camera:onlydraw': false,
  'measure:batchs:camera': false,
  'check:formula:16': 1,
  'measure:point:checkextend': false,
  'measure:point:editrole': 192,
  'measure:point:editrole:tips': '仅集团用户可操作',
  'problemOff:list': false,
  'camera:chooser': 3,
  'pdf:zoom': 4,
  'pdf:loading': ' ',
  'video:thumb:image': VIDEO_PICTURE,
};
