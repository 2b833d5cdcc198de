#pragma once
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct SourceFile {
  std::string path, text;
};

// A piece of a content file: a line, a part such as `:Button`, a word or a name=value pair. `name` and
// `value` point into the file's text.
//
// Lines that are indented by two more blanks belong to the line above them. Words and pairs behind a part
// belong to that part.
struct Node {
  enum Kind { Line, Part, Word, Pair };
  Kind kind = Line;
  // Content can copy lines with `like=`, and then change the copy. This line or part adds something to the
  // copy ('+'), removes something ('-') or replaces something ('='). 0: none of these.
  char mark = 0;
  int line = 0;
  const SourceFile* file = nullptr;
  // For a line, its first word. For a part, the word after the colon. For a pair, the text before the `=`.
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

std::string removeQuotes(std::string_view value);
std::string addQuotes(std::string_view text);  // returns the text in quotes, with escapes
// Returns the parts between commas, but does not split inside quotes.
std::vector<std::string_view> splitList(std::string_view value);
