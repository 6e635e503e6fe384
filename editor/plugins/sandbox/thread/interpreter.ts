// Runs the logic of one plugin, in a thread that the page can end: some work inside the interpreter heeds no time limit.
import variant from '@jitl/quickjs-wasmfile-release-sync';
import {
  DefaultIntrinsics,
  newQuickJSWASMModuleFromVariant,
  newVariant,
  type QuickJSContext,
  type QuickJSHandle,
  type QuickJSRuntime,
} from 'quickjs-emscripten-core';
import { BUDGET_OF_SERVICES, BUDZET_PREPARE, PAMIEC, STOS, ZA_DLUGO } from '../limits';
import {
  type Answer,
  ANSWERS,
  type Call,
  type FunctionName,
  FUNCTIONS,
  type Start,
  type Started,
} from './messages';
import { take, write } from './shared-text';

interface File {
  context: QuickJSContext;
  /** What the prelude has put there for us. */
  host: QuickJSHandle;
  functions: Map<FunctionName, QuickJSHandle>;
}

let runtime: QuickJSRuntime;
const files = new Map<string, File>();

function within<Result>(budget: number, work: () => Result): Result {
  const end = performance.now() + Math.max(1, budget);
  runtime.setInterruptHandler(() => performance.now() > end);
  try {
    return work();
  } finally {
    runtime.removeInterruptHandler();
  }
}

const LONGEST_TEXT = 1000;
const STACK_LINES = 3;

/** Reading an error may run code of the plugin. */
function _opisBledu(context: QuickJSContext, error: QuickJSHandle): string {
  const text = (value: QuickJSHandle) => (context.typeof(value) === 'string' ? context.getString(value) : '');
  const read = (name: string) => context.getProp(error, name).consume(text);
  const [name, message] = [read('name'), read('message')];
  // Anything can be thrown.
  const described = (name && `${name}: `) + message || context.getString(error) || 'błąd bez opisu';
  if (/interrupted/i.test(described)) return ZA_DLUGO;
  if (/out of memory/i.test(described)) return 'logika przekroczyła limit pamięci (32 MB na plugin)';
  return [described, ...read('stack').split('\n').slice(0, STACK_LINES)].filter(Boolean).join('\n');
}

function failure(context: QuickJSContext, error: QuickJSHandle): Answer {
  const text = within(BUDGET_OF_SERVICES, () => _opisBledu(context, error)).slice(0, LONGEST_TEXT);
  error.dispose();
  return { kind: 'error', text };
}

/** Why the code failed; null when it didn't. */
function run(context: QuickJSContext, code: string, name: string): string | null {
  const result = within(BUDZET_PREPARE, () => context.evalCode(code, name));
  if (result.error) return failure(context, result.error).text;
  result.value.dispose();
  return null;
}

const EXPORT = /(^|[;\s])export\s+default\s+/;

/** The file as a script that leaves its object where the prelude looks for it; null when it exports none. */
const _przygotujKod = (code: string): string | null =>
  EXPORT.test(code) ? code.replace(EXPORT, '$1globalThis.__w = ') : null;

/** Why the file can't run; null when it can. */
function compile(prelude: string, path: string, code: string): string | null {
  const script = _przygotujKod(code);
  if (script === null) return 'brak „export default { … }" w pliku logiki';
  const context = runtime.newContext({ intrinsics: { ...DefaultIntrinsics, Date: false } });
  run(context, prelude, 'tvl-preludium.js');
  // Before the plugin can put something else there.
  const host = context.getProp(context.global, '__tvl');
  const functions = new Map(FUNCTIONS.map((name) => [name, context.getProp(host, name)]));
  files.set(path, { context, host, functions });
  return run(context, script, path);
}

function call({ file, name, args, budget }: Call): Answer {
  const { context, host, functions } = files.get(file)!;
  const texts = args.map((text) => context.newString(text));
  const result = within(budget, () => context.callFunction(functions.get(name)!, host, texts));
  for (const text of texts) text.dispose();
  if (result.error) return failure(context, result.error);
  const text = context.typeof(result.value) === 'string' ? context.getString(result.value) : '';
  result.value.dispose();
  return { kind: 'result', text };
}

const PAGE = 64 * 1024;
/** With which the interpreter begins. */
const OWN_PAGES = 256;

async function start({ engine, prelude, files: codes }: Start): Promise<void> {
  // The interpreter's own limit counts the pieces of memory, not their sizes.
  const heap = new WebAssembly.Memory({ initial: OWN_PAGES, maximum: OWN_PAGES + PAMIEC / PAGE });
  const quickjs = await newQuickJSWASMModuleFromVariant(
    newVariant(variant, { wasmModule: engine, wasmMemory: heap }),
  );
  runtime = quickjs.newRuntime({ maxStackSizeBytes: STOS });
  const started: Started = {};
  for (const [path, code] of Object.entries(codes)) {
    const blad = compile(prelude, path, code);
    const info =
      blad === null ? call({ file: path, name: 'info', args: [], budget: BUDZET_PREPARE }).text : '';
    started[path] = { blad, info };
  }
  postMessage(started);
}

function answerNext({ calls, answers }: Start): void {
  const question = JSON.parse(take(calls)) as Call;
  let answer: Answer;
  try {
    answer = call(question);
  } catch (error) {
    answer = { kind: 'broken', text: String(error) };
  }
  if (!write(answers, answer.text, ANSWERS.indexOf(answer.kind)))
    write(answers, 'logika zwróciła za dużo danych', ANSWERS.indexOf('error'));
}

async function answerAll(first: Start): Promise<void> {
  await start(first);
  // A message for each call would come later.
  for (;;) answerNext(first);
}

addEventListener('message', ({ data }: MessageEvent<Start>) => void answerAll(data).catch(reportError));
