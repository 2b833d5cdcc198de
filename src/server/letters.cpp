#include "server/letters.h"

#include "data/tables/register.h"
#include "engine/formats/utf8.h"

namespace server {
namespace {
const bool registeredAtStart = data::registerTables<LetterDatabase>();
}

std::string Letter::textKey(std::string_view part) const {
  return "LETTER_" + upperCase(m_id) + "_" + std::string(part);
}

void Letter::checkContent() const {
  checkNamesExist({{"text", textKey("TITLE")}, {"text", textKey("TEXT")}});
}
}  // namespace server
