/*
 * Supplies the list of trial packages and makes each package with the switches from the address.
 * The list's getItem builds a new TrialPackage on each call, and its constructor reads the address
 * anew. MODEL is passed to both base classes, so that list and packages name the same model.
 */
import type { ApiRegistry } from '@api/api-registry';
import type { RunnerTask } from '@core/task-runner';
import { LocalMeasure } from '@offline/measure/local-measure';
import { LocalMeasureList } from '@offline/measure/local-measure-list';
import { readAddress } from './address';

const MODEL = 'trial';

/** A plain measurement, with the switches that the address sets. */
class TrialPackage extends LocalMeasure {
  constructor(api: ApiRegistry, enterpriseId: string, regionId: string) {
    super(api, enterpriseId, regionId, 1, MODEL, 1, 1);
    const { config, checkfull, bid } = readAddress();
    // Laid over what the base class has set up, so a switch that the address doesn't name keeps
    // its value.
    Object.assign(this.config, config);
    this.checkfull = checkfull;
    this.bid = bid;
    this.loadRemoveValues = true;
  }

  override getDownloadTasks(): RunnerTask[] {
    // A download would replace the summaries that were saved here.
    const summaries: RunnerTask<object[]> = {
      observe: this.coreBatch.findAll(null, false),
      // Any row makes the length truthy and ends the step; an empty result appends the download.
      callback: (rows, runner) => rows.length || runner.append(this.coreBatch.download()),
    };
    return [...super.getDownloadTasks(), this.construction.download(), summaries];
  }

  override mapSelected(): void {
    const { onPoint } = readAddress();
    // Set at the selection and not in the constructor, so that forms=false&onPoint=forms starts
    // without forms.
    if (onPoint) this.config[onPoint] = true;
  }
}

export class TrialPackages extends LocalMeasureList {
  constructor(api: ApiRegistry, enterpriseId: string) {
    super(api, enterpriseId, MODEL);
  }

  getItem(id: string): LocalMeasure {
    return new TrialPackage(this.api, this.enterpriseId, id);
  }
}
