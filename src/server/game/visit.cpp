#include "server/game/visit.h"

#include "data/characters/monsters.h"
#include "server/game/profiles.h"

namespace server {
std::string_view transactionIdOf(const HttpRequest& request) {
  constexpr size_t longest = 100;
  const std::string_view id = request.header("transaction-id");
  if (id.empty() || id.size() > longest)
    throw Refusal("this request needs the header transaction-id, with 1 to 100 letters");
  return id;
}

size_t memoryCostOfProfile(std::string_view profile) {
  constexpr size_t ofValue = 16;
  // Whether this byte probably marks a value: it begins a short MessagePack list, or it is a comma or opening
  // bracket in JSON text.
  const auto marksValue = [](char c) { return c == ',' || c == '[' || c == '{' || (c & 0xf0) == 0x90; };
  const auto values = std::ranges::count_if(profile, marksValue);
  return profile.size() + ofValue * static_cast<size_t>(values);
}

int Visit::event() const { return currentHunt(context, account.id); }

online::RemotePlayerData& Visit::profile() {
  if (!m_profile) {
    m_profile = readProfile(context, account.id, event());
    m_before = toMessagePack(*m_profile);
  }
  return *m_profile;
}

online::RemoteMonster* Visit::findMonsterOrParts(std::string_view id) {
  auto& monsters = profile().Monsters;
  const auto found = std::ranges::find_if(monsters, [id](auto& monster) { return monster.ID == id; });
  return found == monsters.end() ? nullptr : &*found;
}

online::RemoteMonster& Visit::monster(std::string_view id) {
  if (auto* found = findMonsterOrParts(id)) return *found;
  throw Refusal("the player has no monster " + std::string(id));
}

bool Visit::isSummoned(std::string_view id) {
  const auto* monster = findMonsterOrParts(id);
  return monster && monster->Level.Enhancements > 0;
}

bool Visit::isFullyEvolved(std::string_view id) {
  const auto* monster = findMonsterOrParts(id);
  return monster && context.table<data::MonsterEvoDatabase>().isFullyEvolved(monster->Level.Enhancements);
}

void Visit::requireCurrentSession() const {
  if (isOtherSessionCurrent(context, account))
    throw Refusal("another device plays this account by now", online::ErrorCode::SaveDataForIncorrectMode);
}

void Visit::storeProfile(std::string_view transactionId) {
  if (!m_profile) return;
  const std::string now = toMessagePack(*m_profile);
  if (now == m_before) return;
  // An older version of the server may have stored a profile that is too large. Accept it as long as it does
  // not grow.
  if (memoryCostOfProfile(now) > std::max(memoryCostOfProfile(m_before), maxProfileCost))
    throw Refusal("the profile is too large");
  requireCurrentSession();
  if (!transactionId.empty()) setLastChangeId(*m_profile, online::transactionKey, transactionId);
  writeProfile(context, account.id, event(), *m_profile);
}
}  // namespace server
