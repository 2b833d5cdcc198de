#include "server/game/visit.h"

#include "data/characters/monsters.h"
#include "server/game/profiles.h"

namespace server {
namespace {
constexpr size_t longestProfile = 350 << 10;  // a save has to fit into one request
}  // namespace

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

bool Visit::isGrown(std::string_view id) {
  const auto* monster = findMonster(id);
  return monster && world.table<data::MonsterEvoDatabase>().isGrown(monster->Level.Enhancements);
}

void Visit::requirePlayer() const {
  if (!plays(world, account))
    throw Refusal("another game plays this account by now", online::ErrorCode::SaveDataForIncorrectMode);
}

void Visit::keep(std::string_view deed) {
  if (!m_profile) return;
  const std::string now = toMessagePack(*m_profile);
  if (now == m_before) return;
  if (now.size() > std::max(m_before.size(), longestProfile)) throw Refusal("the profile is too large");
  requirePlayer();
  if (!deed.empty()) nameProfile(*m_profile, online::deedName, deed);
  writeProfile(world, account.id, playedEvent(world, account.id), *m_profile);
}
}  // namespace server
