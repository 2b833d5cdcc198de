#include "server/game/visit.h"

#include "server/game/profiles.h"

namespace server {
online::RemotePlayerData& Visit::profile() {
  if (!m_profile) {
    m_profile = readProfile(world, account.id, playedEvent(world, account.id));
    m_before = toMessagePack(*m_profile);
  }
  return *m_profile;
}

online::RemoteMonster* Visit::findMonster(std::string_view id) {
  auto& monsters = profile().Monsters;
  const auto found = std::ranges::find_if(monsters, [id](auto& monster) { return monster.ID == id; });
  return found == monsters.end() ? nullptr : &*found;
}

online::RemoteMonster& Visit::monster(std::string_view id) {
  if (auto* found = findMonster(id)) return *found;
  throw Refusal("the player has no monster " + std::string(id));
}

bool Visit::isSummoned(std::string_view id) {
  const auto* monster = findMonster(id);
  return monster && monster->Level.Enhancements > 0;
}

void Visit::keep() {
  if (m_profile && toMessagePack(*m_profile) != m_before)
    writeProfile(world, account.id, playedEvent(world, account.id), *m_profile);
}
}  // namespace server
