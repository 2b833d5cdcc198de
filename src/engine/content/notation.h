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
// blanks belong to the line above them. `:Name` begins a part; the words and pairs behind it belong to it, up
// to the next part. `name` and `value` point into the file's text.
struct Node {
  enum Kind { Line, Part, Word, Pair };
  Kind kind = Line;
  // How a line or part changes what was copied with `like=`. '+': adds a new one. '-': removes the copied one
  // of the same name. '=': replaces the copied one. 0: changes some values of the copied one; a part that was
  // not copied is added.
  char mark = 0;
  int line = 0;
  const SourceFile* file = nullptr;
  std::string_view name;   // the name of a line, part or pair
  std::string_view value;  // the value of a word or pair, with its quotes if it has some
  // The pieces that belong to this one: first its words, then its pairs, parts and lines in the order of the
  // file.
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
