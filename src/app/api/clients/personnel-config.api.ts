import { Injectable } from '@angular/core';
import type { CallOptions } from '@core/connection';
import { ApiBase, ENTERPRISE, type PathValue, type QueryValue } from '../api-base';

const AREA = `${ENTERPRISE}/PersonConfig`;

/** People assigned to engineerings. */
@Injectable({ providedIn: 'root' })
export class PersonnelConfigApi extends ApiBase {
  protected readonly className = 'PersonnelConfigApi';

  /** 添加人员信息 */
  addPersonnel(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('addPersonnel', 'POST', `${AREA}/AddPersonnel`, {
      path: { enterpriseId },
      body,
      label: '添加人员信息',
      options,
    });
  }

  /** 删除工程人员 */
  deletePersonnel(enterpriseId: PathValue, id?: QueryValue, engineerId?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('deletePersonnel', 'POST', `${AREA}/DeletePersonnel`, {
      path: { enterpriseId },
      query: { Id: id, EngineerId: engineerId },
      label: '删除工程人员',
      options,
    });
  }

  /** 获取工程信息 */
  getEngineeringInfo(
    enterpriseId: PathValue,
    searchName?: QueryValue,
    supervisionGroupId?: QueryValue,
    status?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getEngineeringInfo', 'GET', AREA, {
      path: { enterpriseId },
      query: { SearchName: searchName, SupervisionGroupId: supervisionGroupId, Status: status, Skip: skip, Limit: limit },
      label: '获取工程信息',
      options,
    });
  }

  /** 获取用户列表 */
  getPersonList(
    enterpriseId: PathValue,
    searchName?: QueryValue,
    supervisionGroupId?: QueryValue,
    companyType?: QueryValue,
    status?: QueryValue,
    skip?: QueryValue,
    limit?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('getPersonList', 'GET', `${AREA}/GetPersonList`, {
      path: { enterpriseId },
      query: {
        SearchName: searchName,
        SupervisionGroupId: supervisionGroupId,
        CompanyType: companyType,
        Status: status,
        Skip: skip,
        Limit: limit,
      },
      label: '获取用户列表',
      options,
    });
  }

  /** 获取人员信息 */
  getPersonnel(enterpriseId: PathValue, id?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getPersonnel', 'GET', `${AREA}/GetPersonnel`, {
      path: { enterpriseId },
      query: { Id: id },
      label: '获取人员信息',
      options,
    });
  }

  /** 获取工程信息 */
  getPersonnelEngInfo(enterpriseId: PathValue, options?: CallOptions) {
    return this.call<unknown>('getPersonnelEngInfo', 'GET', `${AREA}/GetPersonnelEngInfo`, {
      path: { enterpriseId },
      label: '获取工程信息',
      options,
    });
  }

  /** 获取工程人员信息 */
  getPersonnelInfo(enterpriseId: PathValue, engineeringID?: QueryValue, options?: CallOptions) {
    return this.call<unknown>('getPersonnelInfo', 'GET', `${AREA}/GetPersonnelInfo`, {
      path: { enterpriseId },
      query: { engineeringID },
      label: '获取工程人员信息',
      options,
    });
  }

  /** 重置所有企业上报用户的密码和推送短信 */
  resetAllUser(
    enterpriseId: PathValue,
    lastSendTime?: QueryValue,
    userEnterpriseTime?: QueryValue,
    strMobileNo?: QueryValue,
    options?: CallOptions,
  ) {
    return this.call<unknown>('resetAllUser', 'POST', `${AREA}/ResetAllUser`, {
      path: { enterpriseId },
      query: { LastSendTime: lastSendTime, userEnterpriseTime, strMobileNo },
      label: '重置所有企业上报用户的密码和推送短信',
      options,
    });
  }

  /** 添加短信发送 */
  shortMessage(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('shortMessage', 'POST', `${AREA}/shortMessage`, {
      path: { enterpriseId },
      body,
      label: '添加短信发送',
      options,
    });
  }

  /** 修改人员信息 */
  updatePersonnel(enterpriseId: PathValue, body: unknown, options?: CallOptions) {
    return this.call<unknown>('updatePersonnel', 'POST', `${AREA}/UpdatePersonnel`, {
      path: { enterpriseId },
      body,
      label: '修改人员信息',
      options,
    });
  }
}
