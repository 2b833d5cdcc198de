#pragma once
#include <map>

#include "player/characters/fighter.h"
#include "player/events/collection_events.h"
#include "view/characters/character_view.h"

namespace PlayerView {
class CharacterReactions;

// Creates a CharacterView for each character of the fight, and removes it together with the character.
class CharacterViewManager : public Component {
 public:
  using Character = GameLogic::Fighter;
  using Views = std::map<const GameLogic::CharacterInstance*, Ref<CharacterView>>;

  const Views& all() const { return m_characterToCharacterViewMapping; }
  Ref<CharacterView> getCharacterViewForCharacter(Character) const;
  Ref<CharacterView> getCharacterViewForGameObject(const SceneObject& object) const {
    return object.findHere<CharacterView>();
  }

  CharacterView& SpawnCharacterView(Character);
  void DespawnCharacterView(Character);
  // Returns the kinds of the district's defenders, and of its boss.
  std::vector<data::CharacterPrefab> defenderPrefabsOfDistrict(int district) const;
  // Puts a view of this kind into the pool. Otherwise the fight would stop for a moment when the first one
  // appears.
  void WarmUpCharacterView(data::CharacterPrefab);
  // Sets the size of a monster or boss by its evolution and buffs. For a pet, sets the height at which it
  // flies.
  void SetCharacterScale(Character, bool instant);

  void SetCharacterVisible(Character, bool);
  // Shows the leader and pet, the others only in a boss fight or with `showWholeSquad`. Not used yet.
  void ToggleMonsterVisibility(bool showWholeSquad);

  // Between UnbindEvents() and BindEvents(), views do not react to hits, deaths and skills. Not used yet.
  void UnbindEvents();
  void BindEvents();

 private:
  void created() override;
  void enabled() override;
  void disabled() override;
  void onSpawned(Character);
  void onPreDestroyed(Character);
  void onEvolved(Ref<GameLogic::MonsterInstanceData>, const std::vector<GameLogic::Reward>&);
  void onActiveCharacterChanged(Character) { updateSquadSizes(); }
  void updateSquadSizes();
  void onCutsceneStarted();
  void onCutsceneEnded();

  Views m_characterToCharacterViewMapping;
  Ref<CharacterReactions> m_reactions;
};
}  // namespace PlayerView
