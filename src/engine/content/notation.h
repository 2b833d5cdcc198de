#pragma once
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct SourceFile {
  std::string path, text;
};

// The notation of every content file. A line holds a name, bare words and name=value pairs; what is indented
// by two blanks below it belongs to it. `:Name` opens a part, which takes the rest of its line. Names and
// values point into the file's text.
struct Node {
  enum Kind { Line, Part, Word, Pair };
  Kind kind = Line;
  char mark = 0;  // '+' adds to what is inherited, '-' takes away, '=' replaces it
  int line = 0;
  const SourceFile* file = nullptr;
  std::string_view name;    // of a line, part or pair
  std::string_view value;   // of a word or pair: as written, with its quotes
  std::vector<Node> items;  // words first, then pairs, parts and lines in the order written

  const Node* find(Kind, std::string_view name) const;
  std::span<const Node> words() const;
};

struct ContentError : std::runtime_error {
  ContentError(const Node& at, const std::string& what);
};

Node parseNotation(const SourceFile&);

std::string plain(std::string_view value);                        // without quotes and escapes
std::string inQuotes(std::string_view text);                      // the reverse
std::vector<std::string_view> splitList(std::string_view value);  // at commas outside quotes
