#pragma once
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct SourceFile {
  std::string path, text;
};

// A line, a part such as `:Button`, a word or a name=value pair in content.
struct Node {
  enum Kind { Line, Part, Word, Pair };
  Kind kind = Line;
  // How this node changes lines that `like=` copied: '+' adds one, '-' removes one, '=' replaces one.
  char mark = 0;
  int line = 0;
  const SourceFile* file = nullptr;  // owns the text to which `name` and `value` point
  std::string_view name;    // a line's first word, the word after a part's colon, or the name in name=value
  std::string_view value;   // a word, or what stands behind the = in name=value; with its quotes
  std::vector<Node> items;  // the words, pairs, parts and lines that belong to this node; words come first

  const Node* find(Kind, std::string_view name) const;
  std::span<const Node> words() const;
};

struct ContentError : std::runtime_error {
  ContentError(const Node& at, const std::string& what);
};

Node parseNotation(const SourceFile&);

std::string removeQuotes(std::string_view value);
std::string addQuotes(std::string_view text);  // returns the text in quotes, with escapes
// Returns the parts between commas, but does not split inside quotes.
std::vector<std::string_view> splitList(std::string_view value);
