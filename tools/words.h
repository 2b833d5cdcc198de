#pragma once
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "engine/fields/numbers.h"

// Reads the command line of a tool. After `--help` or an unknown word, prints how to use the tool, and ends.
class Words {
 public:
  Words(int count, char** words, const char* usage)
      : m_next(words + 1), m_end(words + count), m_usage(usage) {
    if (takeIfNext("--help") || takeIfNext("-h")) printUsageAndExit(stdout, EXIT_SUCCESS);
  }
  bool takeIfNext(std::string_view word) {
    const bool isNext = m_next < m_end && *m_next == word;
    m_next += isNext;
    return isNext;
  }
  // Returns the next argument, which must be a number above 0. If there are no more, returns `usual`.
  template <class Number>
  Number number(Number usual) {
    if (m_next == m_end) return usual;
    Number said = 0;
    if (!parseNumber(*m_next, said) || said <= 0) reportUnknownArgumentAndExit();
    ++m_next;
    return said;
  }
  void end() const {  // ends the program with an error if unread arguments are left
    if (m_next < m_end) reportUnknownArgumentAndExit();
  }

 private:
  [[noreturn]] void reportUnknownArgumentAndExit() const {
    std::fprintf(stderr, "'%s' is not a known argument\n", *m_next);
    printUsageAndExit(stderr, EXIT_FAILURE);
  }
  [[noreturn]] void printUsageAndExit(FILE* to, int exitCode) const {
    std::fputs(m_usage, to);
    std::exit(exitCode);
  }

  char **m_next, **m_end;
  const char* m_usage;
};
