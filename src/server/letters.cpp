#include "server/letters.h"

#include "engine/content/check.h"
#include "engine/formats/utf8.h"

namespace server {
namespace {
const bool known = describeTable<Letter>(Letter::table);
}

std::string Letter::text(std::string_view part) const {
  return "LETTER_" + upperCase(m_id) + "_" + std::string(part);
}

void Letter::checkContent() const { expectNames({{"text", text("TITLE")}, {"text", text("TEXT")}}); }
}  // namespace server
