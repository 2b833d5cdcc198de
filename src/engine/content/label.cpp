#include "engine/content/label.h"

#include "engine/content/notation.h"

bool Label::parse(std::string_view written) {
  isKey = !written.empty() && written[0] != '"';
  text = removeQuotesAndEscapes(written);
  return true;
}

std::string Label::print() const { return isKey ? text : addQuotesAndEscapes(text); }
