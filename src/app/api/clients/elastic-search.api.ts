import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, type QueryValue } from '../api-base';

const AREA = '/api/v2/enterprise/ES/ElasticSearch';

/** The search index of plans, projects, documents and penalties. */
@Injectable({ providedIn: 'root' })
export class ElasticSearchApi extends ApiBase {
  protected readonly className = 'ElasticSearchApi';

  /** 添加信息-计划 */
  addEsPlan(options?: CallOptions) {
    return this.call<unknown>('addEsPlan', 'GET', `${AREA}/EsPlan/AddEsPlan`, { label: '添加信息-计划', options });
  }

  /** 添加信息-计划内容 */
  addEsPlanContent(id?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('addEsPlanContent', 'GET', `${AREA}/EsPlan/AddEsPlanContent`, {
      query: { id },
      label: '添加信息-计划内容',
      options,
    });
  }

  /** 添加信息-项目工程 */
  addEsProject(id?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('addEsProject', 'GET', `${AREA}/EsProject/AddEsProject`, {
      query: { id },
      label: '添加信息-项目工程',
      options,
    });
  }

  /** 添加信息-请求接口日志 */
  addEsTesting(options?: CallOptions) {
    return this.call<unknown>('addEsTesting', 'GET', `${AREA}/AddEsTesting`, { label: '添加信息-请求接口日志', options });
  }

  avg(options?: CallOptions) {
    return this.call<unknown>('avg', 'POST', `${AREA}/punish/avg`, { options });
  }

  /** 查询信息-请求接口日志 */
  esTestingSearch(
    enterpriseId?: QueryValue,
    keyInfo?: QueryValue,
    warningType?: QueryValue,
    teamId?: QueryValue,
    status?: QueryValue,
    elecFlag?: QueryValue,
    teamSign?: QueryValue,
    socialCreditCode?: QueryValue,
    unitName?: QueryValue,
    stDate?: QueryValue,
    edDate?: QueryValue,
    index?: QueryValue,
    size?: QueryValue,
    issueUser?: QueryValue,
    type?: QueryValue,
    excludes?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('esTestingSearch', 'GET', `${AREA}/EsTestingSearch`, {
      query: {
        EnterpriseId: enterpriseId,
        KeyInfo: keyInfo,
        WarningType: warningType,
        TeamId: teamId,
        Status: status,
        ElecFlag: elecFlag,
        TeamSign: teamSign,
        SocialCreditCode: socialCreditCode,
        UnitName: unitName,
        StDate: stDate,
        EdDate: edDate,
        Index: index,
        Size: size,
        IssueUser: issueUser,
        Type: type,
        Excludes: excludes,
      },
      label: '查询信息-请求接口日志',
      options,
    });
  }

  /** 推送文书 */
  pushDocument(options?: CallOptions) {
    return this.call<unknown>('pushDocument', 'POST', `${AREA}/EsPlan/document/pushDocument`, { label: '推送文书', options });
  }

  /** 推送文书根据ID集合 */
  pushDocumentByIds(body: unknown, options?: CallOptions) {
    return this.call<unknown>('pushDocumentByIds', 'POST', `${AREA}/EsPlan/document/PushDocumentByIds`, {
      body,
      label: '推送文书根据ID集合',
      options,
    });
  }

  /** 推送行政处罚列表 */
  pushPunish(options?: CallOptions) {
    return this.call<unknown>('pushPunish', 'POST', `${AREA}/punish/pushPunish`, { label: '推送行政处罚列表', options });
  }

  /** 推送行政处罚列表，根据ID集合 */
  pushPunishByIds(ids?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('pushPunishByIds', 'POST', `${AREA}/punish/pushPunishByIds`, {
      query: { ids },
      label: '推送行政处罚列表，根据ID集合',
      options,
    });
  }

  /** 查询-工程执法的次数 */
  queryEsPlanContentProjectsCount(
    index?: QueryValue,
    size?: QueryValue,
    stDate?: QueryValue,
    edDate?: QueryValue,
    enterpriseId?: QueryValue,
    supType?: QueryValue,
    eSupType?: QueryValue,
    projectName?: QueryValue,
    engName?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryEsPlanContentProjectsCount', 'GET', `${AREA}/EsProject/QueryEsPlanContentProjectsCount`, {
      query: {
        Index: index,
        Size: size,
        StDate: stDate,
        EdDate: edDate,
        EnterpriseId: enterpriseId,
        SupType: supType,
        ESupType: eSupType,
        ProjectName: projectName,
        EngName: engName,
      },
      label: '查询-工程执法的次数',
      options,
    });
  }

  /** 查询-没有执法的项目工程 */
  queryEsPlanProjects(
    index?: QueryValue,
    size?: QueryValue,
    stDate?: QueryValue,
    edDate?: QueryValue,
    enterpriseId?: QueryValue,
    supType?: QueryValue,
    eSupType?: QueryValue,
    projectName?: QueryValue,
    engName?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryEsPlanProjects', 'GET', `${AREA}/EsProject/QueryEsPlanProjects`, {
      query: {
        Index: index,
        Size: size,
        StDate: stDate,
        EdDate: edDate,
        EnterpriseId: enterpriseId,
        SupType: supType,
        ESupType: eSupType,
        ProjectName: projectName,
        EngName: engName,
      },
      label: '查询-没有执法的项目工程',
      options,
    });
  }

  /** 查询-工程执法的次数 */
  queryEsPlanProjectsCount(
    index?: QueryValue,
    size?: QueryValue,
    stDate?: QueryValue,
    edDate?: QueryValue,
    enterpriseId?: QueryValue,
    supType?: QueryValue,
    eSupType?: QueryValue,
    projectName?: QueryValue,
    engName?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('queryEsPlanProjectsCount', 'GET', `${AREA}/EsProject/QueryEsPlanProjectsCount`, {
      query: {
        Index: index,
        Size: size,
        StDate: stDate,
        EdDate: edDate,
        EnterpriseId: enterpriseId,
        SupType: supType,
        ESupType: eSupType,
        ProjectName: projectName,
        EngName: engName,
      },
      label: '查询-工程执法的次数',
      options,
    });
  }
}
