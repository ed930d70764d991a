import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';
import type { DataDictionaryRecord } from '../records/dictionary.record';
import type { PagedResultRecord } from '../records/paged-result.record';
import type { TeamRecord, TeamUserRecord, UserTeam } from '../records/user.record';

/** Units, their members and teams, partners, and the data dictionary. */
@Injectable({ providedIn: 'root' })
export class EnterprisesApi extends ApiBase {
  protected readonly className = 'EnterprisesApi';

  /** 删除企业信息 */
  _delete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('_delete', 'POST', `${ENTERPRISE}/enterprises/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除企业信息',
      options,
    });
  }

  /** 查询异步提交数据 */
  asyncPostDatas(enterpriseId: PathValue, userId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('asyncPostDatas', 'GET', `${ENTERPRISE}/asyncPostDatas`, {
      path: { enterpriseId },
      query: { userId },
      label: '查询异步提交数据',
      options,
    });
  }

  /** 删除异步提交数据（删除前会将该记录移到历史表） */
  asyncPostDatasDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('asyncPostDatasDelete', 'POST', `${ENTERPRISE}/asyncPostDatas/{id}`, {
      path: { enterpriseId, id },
      label: '删除异步提交数据（删除前会将该记录移到历史表）',
      options,
    });
  }

  /** 获取指定异步提交数据 */
  asyncPostDatasGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('asyncPostDatasGet', 'GET', `${ENTERPRISE}/asyncPostDatas/{id}`, {
      path: { enterpriseId, id },
      label: '获取指定异步提交数据',
      options,
    });
  }

  /** 重新执行异步提交数据 */
  asyncPostDatasPut(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('asyncPostDatasPut', 'POST', `${ENTERPRISE}/asyncPostDatas/{id}/reSubmit`, {
      path: { enterpriseId, id },
      label: '重新执行异步提交数据',
      options,
    });
  }

  /** 添加单位人员 */
  companyAddUser(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('companyAddUser', 'POST', `${ENTERPRISE}/members/CompanyAddUser`, {
      path: { enterpriseId },
      body,
      label: '添加单位人员',
      options,
    });
  }

  /** 根据数据字典 */
  dataDictionary(enterpriseId: PathValue, type?: QueryValue, options?: CallOptions) {
    return this.call<DataDictionaryRecord[]>('dataDictionary', 'GET', `${ENTERPRISE}/baseData/dataDictionary`, {
      path: { enterpriseId },
      query: { type },
      label: '根据数据字典',
      options,
    });
  }

  /** 查询企业证书信息 */
  enterpriseCertQuery(enterpriseId: PathValue, input?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('enterpriseCertQuery', 'GET', `${ENTERPRISE}/EnterpriseCert`, {
      path: { enterpriseId },
      query: { input },
      label: '查询企业证书信息',
      options,
    });
  }

  /** 获取人员单位 */
  enterpriseInfo(enterpriseId: PathValue, keyInfo?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('enterpriseInfo', 'GET', `${ENTERPRISE}/members/EnterpriseInfo`, {
      path: { enterpriseId },
      query: { keyInfo },
      label: '获取人员单位',
      options,
    });
  }

  /** 查询企业资质信息 */
  enterpriseLisenceQuery(enterpriseId: PathValue, input?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('enterpriseLisenceQuery', 'GET', `${ENTERPRISE}/EnterpriseLisence`, {
      path: { enterpriseId },
      query: { input },
      label: '查询企业资质信息',
      options,
    });
  }

  /** 查询企业信息-忽视关系 */
  enterpriseQueryAllV2(
    enterpriseId: PathValue,
    key?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    type?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<PagedResultRecord<{ id: string; name: string }>>(
      'enterpriseQueryAllV2',
      'GET',
      `${ENTERPRISE}/enterprises/QueryAllV2`,
      { path: { enterpriseId }, query: { key, Skip: skip, Limit: limit, Type: type }, label: '查询企业信息-忽视关系', options },
    );
  }

  /** 获取企业信息详细信息 */
  get(enterpriseId: PathValue, id: PathValue, fileds?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('get', 'GET', `${ENTERPRISE}/enterprises/{id}`, {
      path: { enterpriseId, id },
      query: { fileds },
      label: '获取企业信息详细信息',
      options,
    });
  }

  /** 获取人员的证书列表 */
  getCertList(enterpriseId: PathValue, sourceBid?: QueryValue, idCard?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getCertList', 'GET', `${ENTERPRISE}/enterprises/EnterprisePersonnel/GetCertList`, {
      path: { enterpriseId },
      query: { SourceBid: sourceBid, IDCard: idCard },
      label: '获取人员的证书列表',
      options,
    });
  }

  /** 通过单位的组织结构代码获取单位的人员列表 */
  getList(enterpriseId: PathValue, corpCode?: QueryValue, keyInfo?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getList', 'GET', `${ENTERPRISE}/enterprises/EnterprisePersonnel`, {
      path: { enterpriseId },
      query: { CorpCode: corpCode, KeyInfo: keyInfo },
      label: '通过单位的组织结构代码获取单位的人员列表',
      options,
    });
  }

  /** 将主数据中的项目添加到系统(不建议使用) */
  mainDatasProjectPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('mainDatasProjectPost', 'POST', `${ENTERPRISE}/mainDatas/projects`, {
      path: { enterpriseId },
      body,
      label: '将主数据中的项目添加到系统(不建议使用)',
      options,
    });
  }

  /** 查询主数据中的项目(不建议使用) */
  mainDatasProjectQuery(enterpriseId: PathValue, companyId?: QueryValue, skip?: QueryValue, limit?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('mainDatasProjectQuery', 'GET', `${ENTERPRISE}/mainDatas/projects`, {
      path: { enterpriseId },
      query: { CompanyId: companyId, Skip: skip, Limit: limit },
      label: '查询主数据中的项目(不建议使用)',
      options,
    });
  }

  /** 将主数据中的区域添加到系统 */
  mainDatasRegionPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('mainDatasRegionPost', 'POST', `${ENTERPRISE}/mainDatas/regions`, {
      path: { enterpriseId },
      body,
      label: '将主数据中的区域添加到系统',
      options,
    });
  }

  /** 查询主数据中的区域 */
  mainDatasRegionQuery(enterpriseId: PathValue, parentId?: QueryValue, regionType?: QueryValue, key?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('mainDatasRegionQuery', 'GET', `${ENTERPRISE}/mainDatas/regions`, {
      path: { enterpriseId },
      query: { ParentId: parentId, RegionType: regionType, Key: key },
      label: '查询主数据中的区域',
      options,
    });
  }

  /** 同步主数据 */
  mainDatasSync(enterpriseId: PathValue, regionType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('mainDatasSync', 'POST', `${ENTERPRISE}/mainDatas/sync`, {
      path: { enterpriseId },
      query: { regionType },
      label: '同步主数据',
      options,
    });
  }

  /** 同步指定主数据 */
  mainDatasSyncById(enterpriseId: PathValue, id: PathValue, regionType?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('mainDatasSyncById', 'POST', `${ENTERPRISE}/mainDatas/sync/{id}`, {
      path: { enterpriseId, id },
      query: { regionType },
      label: '同步指定主数据',
      options,
    });
  }

  /** 查询人员证书信息 */
  memberQualificationQuery(enterpriseId: PathValue, memberId: PathValue, input?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('memberQualificationQuery', 'GET', `${ENTERPRISE}/MemberQualification/{memberId}`, {
      path: { enterpriseId, memberId },
      query: { input },
      label: '查询人员证书信息',
      options,
    });
  }

  /** 查询企业成员信息-忽视关系表 */
  memberQueryAll(
    enterpriseId: PathValue,
    type?: QueryValue,
    key?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<PagedResultRecord<{ id: string; name: string }>>('memberQueryAll', 'GET', `${ENTERPRISE}/members/QueryAll`, {
      path: { enterpriseId },
      query: { type, key, Skip: skip, Limit: limit },
      label: '查询企业成员信息-忽视关系表',
      options,
    });
  }

  /** 查询企业成员信息 */
  members(
    enterpriseId: PathValue,
    type?: QueryValue,
    key?: QueryValue,
    mode?: QueryValue,
    isParent?: QueryValue,
    isQueryAll?: QueryValue,
    isCurrentDpt?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('members', 'GET', `${ENTERPRISE}/members`, {
      path: { enterpriseId },
      query: { type, key, mode, isParent, isQueryAll, isCurrentDpt },
      label: '查询企业成员信息',
      options,
    });
  }

  /** 删除企业成员信息 */
  membersDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('membersDelete', 'POST', `${ENTERPRISE}/members/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除企业成员信息',
      options,
    });
  }

  /** 判断用户手机号码或身份证号是否存在 */
  membersExists(enterpriseId: PathValue, memberId?: QueryValue, key?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('membersExists', 'GET', `${ENTERPRISE}/members/exists`, {
      path: { enterpriseId },
      query: { memberId, key },
      label: '判断用户手机号码或身份证号是否存在',
      options,
    });
  }

  /** 获取企业成员信息 */
  membersGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('membersGet', 'GET', `${ENTERPRISE}/members/{id}`, {
      path: { enterpriseId, id },
      label: '获取企业成员信息',
      options,
    });
  }

  /** 修改企业成员信息(部分) */
  membersPatch(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('membersPatch', 'PATCH', `${ENTERPRISE}/members/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改企业成员信息(部分)',
      options,
    });
  }

  /** 添加企业成员信息 */
  membersPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('membersPost', 'POST', `${ENTERPRISE}/members`, {
      path: { enterpriseId },
      body,
      label: '添加企业成员信息',
      options,
    });
  }

  /** 修改企业成员信息 */
  membersPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('membersPut', 'POST', `${ENTERPRISE}/members/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '修改企业成员信息',
      options,
    });
  }

  /** 判定成员是否在分工配置中被引用 */
  membersReference(enterpriseId: PathValue, memberId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('membersReference', 'GET', `${ENTERPRISE}/members/reference`, {
      path: { enterpriseId },
      query: { memberId },
      label: '判定成员是否在分工配置中被引用',
      options,
    });
  }

  /** 检查集团合作伙伴 */
  partners(enterpriseId: PathValue, type?: QueryValue, mode?: QueryValue, key?: QueryValue, options?: CallOptions) {
    return this.call<object[]>('partners', 'GET', `${ENTERPRISE}/partners`, {
      path: { enterpriseId },
      query: { type, mode, key },
      label: '检查集团合作伙伴',
      options,
    });
  }

  /** 获取合作伙伴信息 */
  partnersExGet(
    enterpriseId: PathValue,
    regionId: PathValue,
    professionIds?: QueryValue,
    type?: QueryValue,
    partnerType?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('partnersExGet', 'GET', `${ENTERPRISE}/partners/regions/{regionId}`, {
      path: { enterpriseId, regionId },
      query: { professionIds, type, partnerType },
      label: '获取合作伙伴信息',
      options,
    });
  }

  /** 获取合作伙伴信息 */
  partnersGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('partnersGet', 'GET', `${ENTERPRISE}/partners/{id}`, {
      path: { enterpriseId, id },
      label: '获取合作伙伴信息',
      options,
    });
  }

  /** 查询合作伙伴相关的部位信息 */
  partnersQuery(enterpriseId: PathValue, id: PathValue, contactCode?: QueryValue, fields?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('partnersQuery', 'GET', `${ENTERPRISE}/partners/{id}/regions`, {
      path: { enterpriseId, id },
      query: { contactCode, fields },
      label: '查询合作伙伴相关的部位信息',
      options,
    });
  }

  /** 更新企业信息 */
  patch(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('patch', 'PATCH', `${ENTERPRISE}/enterprises/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新企业信息',
      options,
    });
  }

  /** 创建企业信息 */
  post(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('post', 'POST', `${ENTERPRISE}/enterprises`, {
      path: { enterpriseId },
      body,
      label: '创建企业信息',
      options,
    });
  }

  /** 重置企业信息 */
  put(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('put', 'POST', `${ENTERPRISE}/enterprises/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '重置企业信息',
      options,
    });
  }

  /** 查询企业信息 */
  query(
    enterpriseId: PathValue,
    key?: QueryValue,
    fields?: QueryValue,
    self?: QueryValue,
    type?: QueryValue,
    isQueryAll?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('query', 'GET', `${ENTERPRISE}/enterprises`, {
      path: { enterpriseId },
      query: { key, fields, self, type, isQueryAll },
      label: '查询企业信息',
      options,
    });
  }

  /** 查询企业信息 */
  queryAll(
    enterpriseId: PathValue,
    key?: QueryValue,
    fields?: QueryValue,
    self?: QueryValue,
    type?: QueryValue,
    isQueryAll?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryAll', 'GET', `${ENTERPRISE}/enterprises/QueryAll`, {
      path: { enterpriseId },
      query: { key, fields, self, type, isQueryAll },
      label: '查询企业信息',
      options,
    });
  }

  /** 获取数据修改日志详情 */
  queryDataChangeContent(enterpriseId: PathValue, dataId?: QueryValue, dataGroup?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryDataChangeContent', 'GET', `${ENTERPRISE}/DataChangeLog/queryDataChangeContent`, {
      path: { enterpriseId },
      query: { dataId, dataGroup },
      label: '获取数据修改日志详情',
      options,
    });
  }

  /** 查询数据修改日志列表 */
  queryDataChangeLog(enterpriseId: PathValue, dataId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('queryDataChangeLog', 'GET', `${ENTERPRISE}/DataChangeLog`, {
      path: { enterpriseId },
      query: { dataId },
      label: '查询数据修改日志列表',
      options,
    });
  }

  /** 通过当前人员获取所属组 */
  queryMemberAllTeam(enterpriseId: PathValue, id?: QueryValue, options?: CallOptions) {
    return this.call<UserTeam[]>('queryMemberAllTeam', 'GET', `${ENTERPRISE}/teams/MemberTeams`, {
      path: { enterpriseId },
      query: { id },
      label: '通过当前人员获取所属组',
      options,
    });
  }

  /** 通过当前人员以及企业Id获取整个部门下的所有成员(最顶级下的所有成员) */
  queryTeamAllMember(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('queryTeamAllMember', 'GET', `${ENTERPRISE}/teams/teamAllMember`, {
      path: { enterpriseId },
      label: '通过当前人员以及企业Id获取整个部门下的所有成员(最顶级下的所有成员)',
      options,
    });
  }

  /** 获取科室人员信息 */
  queryTeamUser(enterpriseId: PathValue, teamId?: QueryValue, options?: CallOptions) {
    return this.call<TeamUserRecord[]>('queryTeamUser', 'GET', `${ENTERPRISE}/members/queryTeamUser`, {
      path: { enterpriseId },
      query: { teamId },
      label: '获取科室人员信息',
      options,
    });
  }

  /** 查询团队信息 */
  teams(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<TeamRecord[]>('teams', 'GET', `${ENTERPRISE}/teams`, { path: { enterpriseId }, label: '查询团队信息', options });
  }

  /** 删除团队信息 */
  teamsDelete(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('teamsDelete', 'POST', `${ENTERPRISE}/teams/{id}/delete`, {
      path: { enterpriseId, id },
      label: '删除团队信息',
      options,
    });
  }

  /** 获取团队信息 */
  teamsGet(enterpriseId: PathValue, id: PathValue, options?: CallOptions) {
    return this.call<unknown>('teamsGet', 'GET', `${ENTERPRISE}/teams/{id}`, {
      path: { enterpriseId, id },
      label: '获取团队信息',
      options,
    });
  }

  /** 移除团队与成员的关系 */
  teamsMembersDel(enterpriseId: PathValue, id: PathValue, memberId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('teamsMembersDel', 'POST', `${ENTERPRISE}/teams/{id}/teamsMembers/delete`, {
      path: { enterpriseId, id },
      query: { memberId },
      label: '移除团队与成员的关系',
      options,
    });
  }

  /** 新增团队成员关系信息 */
  teamsMembersPost(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('teamsMembersPost', 'POST', `${ENTERPRISE}/teams/{id}/members`, {
      path: { enterpriseId, id },
      body,
      label: '新增团队成员关系信息',
      options,
    });
  }

  /** 重置团队人员关系信息 */
  teamsMembersPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('teamsMembersPut', 'POST', `${ENTERPRISE}/teams/{id}/members/put`, {
      path: { enterpriseId, id },
      body,
      label: '重置团队人员关系信息',
      options,
    });
  }

  /** 添加团队信息 */
  teamsPost(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('teamsPost', 'POST', `${ENTERPRISE}/teams`, { path: { enterpriseId }, body, label: '添加团队信息', options });
  }

  /** 更新团队信息 */
  teamsPut(enterpriseId: PathValue, id: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('teamsPut', 'POST', `${ENTERPRISE}/teams/{id}`, {
      path: { enterpriseId, id },
      body,
      label: '更新团队信息',
      options,
    });
  }
}
