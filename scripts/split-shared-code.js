// The bundler puts every module that two screens share into one file, which everybody would load at the start, hotel
// staff's tools and all. This divides that file by the areas whose screens need a module. What the app's start needs
// stays in it, and every other screen first loads the parts that it stands on.
/* global __dirname */
const { createHash } = require('node:crypto');
const path = require('node:path');

const APP = path.join(__dirname, '../src/app');
/** What several areas share goes into a file of its own only from this many characters on. */
const WORTH_A_FILE = 16_000;

/** Wraps the bundler's serializer. */
exports.splitSharedCode = (serialize) => async (entry, preModules, graph, options) => {
  const output = await serialize(entry, preModules, graph, options);
  const scripts = output.artifacts?.filter(({ type }) => type === 'js') ?? [];
  const common = scripts.find(({ originFilename }) => path.basename(originFilename) === '__common.js');
  // Source maps would no longer fit.
  if (!common || output.artifacts.some(({ type }) => type === 'map')) return output;

  const shared = new Set(common.metadata.modulePaths);
  const start = scripts.find(({ metadata }) => metadata.requires.includes(common.filename));
  const atStart = new Set(start.metadata.modulePaths);
  const dependenciesOf = (file) =>
    [...(graph.dependencies.get(file)?.dependencies.values() ?? [])].filter((found) => found.absolutePath);

  /** The shared modules that have to be there before these can run. */
  function sharedBy(files) {
    const seen = new Set(files);
    for (const file of seen) {
      for (const { absolutePath, data } of dependenciesOf(file)) {
        // A shared module has no file of its own to be imported from later.
        const isNeeded = !data.data.asyncType || shared.has(absolutePath);
        if (isNeeded && !atStart.has(absolutePath)) seen.add(absolutePath);
      }
    }
    return [...seen].filter((file) => shared.has(file));
  }

  const areasOf = new Map([...shared].map((file) => [file, new Set()]));
  const mark = (files, area) => sharedBy(files).forEach((file) => areasOf.get(file).add(area));
  mark(atStart, 'start');
  for (const file of graph.dependencies.keys()) {
    const route = path.relative(APP, file).split(path.sep);
    if (route[0] !== '..') mark([file], isLoadedAtStart(route) ? 'start' : route[0].replace(/\W/g, ''));
  }

  // Each module is one call, which names its number after its function: __d(function…},12,[7,8]);
  const codeOfId = new Map(
    common.source
      .split(/^(?=__d\()/m)
      .map((code) => [Number(/.*\},(\d+),[[{]/s.exec(code)?.[1]), `${code.trim()}\n`]),
  );
  const context = { platform: graph.transformOptions.platform, environment: 'client' };
  function codeOf(files) {
    return files
      .map((file) => {
        const code = codeOfId.get(options.createModuleId(file, context));
        if (!code) throw new Error(`The shared code lacks ${file}`);
        return code;
      })
      .join('');
  }

  const parts = new Map([['start', []]]);
  const add = (name, files) => parts.set(name, [...(parts.get(name) ?? []), ...files]);
  for (const [file, areas] of areasOf)
    add(areas.has('start') ? 'start' : [...areas].sort().join('-'), [file]);
  for (const [name, files] of [...parts]) {
    if (!name.includes('-') || codeOf(files).length >= WORTH_A_FILE) continue;
    parts.delete(name);
    add('several', files);
  }

  const partOf = new Map();
  const scriptOf = (name, source) => {
    const hash = createHash('md5').update(source).digest('hex');
    return {
      ...common,
      filename: path.posix.join(path.posix.dirname(common.filename), `${name}-${hash}.js`),
      source,
    };
  };
  const added = [];
  for (const [name, files] of parts) {
    if (name === 'start') continue;
    const script = scriptOf(`__${name}`, codeOf(files));
    script.metadata = { ...common.metadata, isAsync: true, requires: [], modulePaths: files };
    files.forEach((file) => partOf.set(file, path.posix.basename(script.filename)));
    added.push(script);
  }

  const needs = {};
  for (const { filename, metadata } of scripts) {
    if (!metadata.isAsync) continue;
    const files = new Set(sharedBy(metadata.modulePaths).flatMap((file) => partOf.get(file) ?? []));
    if (files.size > 0) needs[path.posix.basename(filename)] = [...files];
  }
  const startFiles = parts.get('start');
  const remaining = scriptOf(
    '__common',
    `(${loadNeedsFirst})(${JSON.stringify(needs)});\n${codeOf(startFiles)}`,
  );
  remaining.metadata = { ...common.metadata, modulePaths: startFiles };
  for (const { metadata } of scripts) {
    metadata.requires = metadata.requires.map((file) =>
      file === common.filename ? remaining.filename : file,
    );
  }
  return {
    ...output,
    artifacts: [
      ...output.artifacts.map((artifact) => (artifact === common ? remaining : artifact)),
      ...added,
    ],
  };
};

/** The start screen, the layouts, which the router reads at once, and the home of guests. */
function isLoadedAtStart(route) {
  return route.length === 1 || route.at(-1).startsWith('_layout.') || route.join('/') === '(guest)/index.tsx';
}

/** Runs in the browser, before the app sets the function that loads its scripts. */
function loadNeedsFirst(needs) {
  let load;
  async function loadWithNeeds(address) {
    const name = address.lastIndexOf('/') + 1;
    const first = needs[address.slice(name)] ?? [];
    // A script that is there counts as ready to run: it comes last.
    await Promise.all(first.map((file) => load(address.slice(0, name) + file)));
    return load(address);
  }
  Object.defineProperty(globalThis, '__loadBundleAsync', {
    get: () => load && loadWithNeeds,
    set: (loadScript) => (load = loadScript),
  });
}
