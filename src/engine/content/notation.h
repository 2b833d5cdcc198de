#pragma once
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct SourceFile {
  std::string path, text;
};

// A piece of a content file: a line, a part, a word or a name=value pair. Lines that are indented by two more
// blanks belong to the line above them. `:Name` begins a part, to which the rest of the line belongs. `name`
// and `value` point into the file's text.
struct Node {
  enum Kind { Line, Part, Word, Pair };
  Kind kind = Line;
  char mark = 0;  // how a line changes inherited ones: '+' adds, '-' removes, '=' replaces, 0 changes
  int line = 0;
  const SourceFile* file = nullptr;
  std::string_view name;    // of a line, part or pair
  std::string_view value;   // of a word or pair: as written, with its quotes
  std::vector<Node> items;  // words first, then pairs, parts and lines as they are written

  const Node* find(Kind, std::string_view name) const;
  std::span<const Node> words() const;
};

struct ContentError : std::runtime_error {
  ContentError(const Node& at, const std::string& what);
};

Node parseNotation(const SourceFile&);

std::string removeQuotes(std::string_view value);                 // removes quotes and escapes
std::string addQuotes(std::string_view text);                     // puts a text in quotes and escapes it
std::vector<std::string_view> splitList(std::string_view value);  // splits at commas outside quotes
