#pragma once
#include "engine/scene/ref.h"
#include "logic/items/items.h"

namespace data {
enum class ItemType : int;
}

namespace GameLogic {
class Player;

// A weapon, armour or cloak that the player owns.
class ItemInstance : public Referable {
 public:
  GameLogic::Item Item;
  int Level = 1, Rank = 0;  // together they say how good it is
  int EvolveRank = 0;
  int RerollCount = 0;  // of its perks: each makes the next one dearer
  bool Unlocked = false;
  bool InspectedByPlayer = false;
  PerkContainer Perks;       // rolled for this piece
  PerkContainer FixedPerks;  // of its kind
  std::string DropVersion;   // of the game in which it was made

  ItemInstance() = default;
  explicit ItemInstance(const GameLogic::Item&);  // without any rolled perks

  int LevelPlusRank() const { return Level + Rank; }
  // From one evolution to the next, in ranks
  int getRequiredRankUpsForNextEvolve() const;
  int getCompletedRankUpsForNextEvolve() const;
  float getNormalizedProgressToNextEvolve() const;
};

// A piece as it drops, with perks by its rarity. Without a rank of its own it is about as good as the best
// one that the player has of its type.
ItemInstance createItem(const Player&, const Item&, int startRank = -1);

// A perk that it can have and does not have yet.
PerkInstance rollPerk(const Player&, const ItemInstance&);
// The piece has as many perks as its rarity allows, each of them one that it can have.
void enforcePerkLegality(const Player&, ItemInstance&);

// The best that the player owns, of equal ones the first; none if he has nothing of the type.
const ItemInstance* getHighestLevelItemOwned(const Player&, data::ItemType = {});
// Before the first prestige armour and cloaks are shown as the first districts need them.
int getRiggedItemLevel(const Player&, const ItemInstance&);

// ---- what ranks cost
double getAdjustedItemUpgradeCost(int rank);
double itemCumulativeUpgradeCost(int rank, double numRankUps);  // of the next ones, also of a part of one
int getPossibleUpgradeAmountForCost(int startingRank, double availableCash);
// Bundles of coins grow with the player: they are worth so many ranks of what was his best item when the
// district began, behind those that his coins pay already.
double coinsForUpgrades(const Player&, double upgrades, double coinsToCome);
}  // namespace GameLogic
