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
  int Level = 1, Rank = 0;  // the higher their sum, the better the item
  int EvolveRank = 0;
  int RerollCount = 0;  // how often all perks were drawn again; each time costs more
  bool Unlocked = false;
  bool InspectedByPlayer = false;
  PerkContainer Perks;  // random perks, drawn for this item
  // Perks that all items with this id have.
  PerkContainer FixedPerks;
  std::string DropVersion;  // the version of the game that created the item

  ItemInstance() = default;
  explicit ItemInstance(const GameLogic::Item&);  // creates the item without random perks

  int LevelPlusRank() const { return Level + Rank; }
  // Returns how many ranks the item needs from its last evolution to the next.
  int getRequiredRankUpsForNextEvolve() const;
  // Returns how many ranks the item already has towards its next evolution.
  int getCompletedRankUpsForNextEvolve() const;
  float getNormalizedProgressToNextEvolve() const;
};

// If `startRank` is below 0, the item is about as good as the player's best.
ItemInstance createItem(const Player&, const Item&, int startRank = -1);

// Returns a random new perk for the item, but does not add it.
PerkInstance rollPerk(const Player&, const ItemInstance&);
// Corrects the item's perks by the rules for its type and rarity.
void enforcePerkLegality(const Player&, ItemInstance&);

// Returns the player's item of this type with the highest level + rank; null if he has none.
const ItemInstance* getHighestLevelItemOwned(const Player&, data::ItemType = {});
// Returns the level to show for an item, which can be fixed in early districts. Nothing uses it yet.
int getRiggedItemLevel(const Player&, const ItemInstance&);

// ---- Prices of ranks, in coins
double getAdjustedItemUpgradeCost(int rank);
// Returns the price of the next `numRankUps` ranks after `rank`.
double itemCumulativeUpgradeCost(int rank, double numRankUps);
int getPossibleUpgradeAmountForCost(int startingRank, double availableCash);
// Returns the price of `upgrades` ranks, starting with the first that the player cannot afford.
double priceOfUnaffordableUpgrades(const Player&, double upgrades, double coinsToCome);
}  // namespace GameLogic
