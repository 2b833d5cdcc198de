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
  // '+' adds this to lines copied by `like=`, '-' removes it, '=' replaces it.
  char mark = 0;
  int line = 0;
  const SourceFile* file = nullptr;  // owns the text to which `name` and `value` point
  std::string_view name;    // first word of a line, `:Button` without its colon, or the name of a pair
  std::string_view value;   // a word, or what stands behind the = in name=value; with its quotes
  std::vector<Node> items;  // what belongs to this line or part; its words come first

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
