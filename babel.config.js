// Jest runs modules that only know `require`; the bundler splits the app at each `import()`.
const importByRequire = ({ types, template }) => ({
  visitor: {
    CallExpression(path) {
      if (!types.isImport(path.node.callee)) return;
      const [FILE] = path.node.arguments;
      path.replaceWith(template.expression('Promise.resolve().then(() => require(FILE))')({ FILE }));
    },
  },
});

module.exports = (api) => {
  api.cache(true);
  return { presets: ['babel-preset-expo'], env: { test: { plugins: [importByRequire] } } };
};
