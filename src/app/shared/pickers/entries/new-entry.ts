import type { Questions } from '../../questions';

/** 新增: asks for a text in place of an entry of the list with this title. An empty text is an answer too. */
export async function askForNewEntry(questions: Questions, title: string, take: (text: string) => void): Promise<void> {
  const text = await questions.askForText({ header: '新增', placeholder: `请输入${title}` });
  if (text !== undefined) take(text);
}
