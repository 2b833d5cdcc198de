#pragma once
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "engine/fields/numbers.h"

// What somebody says behind a program's name. Whoever asks for help reads how it is used, and so does whoever
// says what it does not know: then nothing begins.
class Words {
 public:
  Words(int count, char** words, const char* usage)
      : m_next(words + 1), m_end(words + count), m_usage(usage) {
    if (take("--help") || take("-h")) explain(stdout, EXIT_SUCCESS);
  }
  bool take(std::string_view word) {  // if it comes next
    const bool isNext = m_next < m_end && *m_next == word;
    m_next += isNext;
    return isNext;
  }
  template <class Number>
  Number number(Number usual) {  // the next word, above 0; the usual one if nothing is left
    if (m_next == m_end) return usual;
    Number said = 0;
    if (!parseNumber(*m_next, said) || said <= 0) refuse();
    ++m_next;
    return said;
  }
  void end() const {  // nothing may be left
    if (m_next < m_end) refuse();
  }

 private:
  [[noreturn]] void refuse() const {
    std::fprintf(stderr, "'%s' is not understood here\n", *m_next);
    explain(stderr, EXIT_FAILURE);
  }
  [[noreturn]] void explain(FILE* to, int code) const {
    std::fputs(m_usage, to);
    std::exit(code);
  }

  char **m_next, **m_end;
  const char* m_usage;
};
