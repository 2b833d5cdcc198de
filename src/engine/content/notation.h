#pragma once
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct SourceFile {
  std::string path, text;
};

// A piece of a content file: a line, a part such as `:Button`, a word or a name=value pair.
struct Node {
  enum Kind { Line, Part, Word, Pair };
  Kind kind = Line;
  // In a copy made with `like=`: '+' adds this line or part, '-' removes it, and '=' replaces it. 0: none of
  // these.
  char mark = 0;
  int line = 0;
  const SourceFile* file = nullptr;  // owns the text to which `name` and `value` point
  // The first word of a line, the word after the colon of a part such as `:Button`, or the name in
  // name=value.
  std::string_view name;
  std::string_view value;  // a word, or what stands behind the = in name=value; with its quotes
  // The words, name=value pairs, parts and lines that belong to this line or part. The words come first.
  std::vector<Node> items;

  const Node* find(Kind, std::string_view name) const;
  std::span<const Node> words() const;
};

struct ContentError : std::runtime_error {
  ContentError(const Node& at, const std::string& what);
};

Node parseNotation(const SourceFile&);

std::string removeQuotesAndEscapes(std::string_view value);  // \n in the value becomes a line break
std::string addQuotesAndEscapes(std::string_view text);      // returns the text in quotes, with escapes
// Returns the parts between commas, but does not split inside quotes.
std::vector<std::string_view> splitList(std::string_view value);
