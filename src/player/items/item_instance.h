#pragma once
#include <optional>

#include "engine/scene/ref.h"
#include "player/items/items.h"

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
  // How often the item's random perks have been replaced by new ones. Each time costs more gems.
  int RerollCount = 0;
  bool Unlocked = false;
  bool InspectedByPlayer = false;
  PerkContainer Perks;  // random perks, drawn for this item
  // Perks that all items with this id have.
  PerkContainer FixedPerks;
  // The version of the game that created the item, or that first loaded the item from an old save.
  std::string DropVersion;

  ItemInstance() = default;
  explicit ItemInstance(const GameLogic::Item&);  // creates the item without random perks

  int LevelPlusRank() const { return Level + Rank; }
  // Returns how many ranks the item needs from its last evolution to the next.
  int getRequiredRankUpsForNextEvolve() const;
  // Returns how many ranks the item already has towards its next evolution.
  int getCompletedRankUpsForNextEvolve() const;
  float getNormalizedProgressToNextEvolve() const;
};

// Creates an item with random perks. Without `startRank`, its rank is random, near the player's best item of
// this type.
ItemInstance createItem(const Player&, const Item&, std::optional<int> startRank = {});

// Returns a random perk that the item does not have yet and that the player can use. The item itself is not
// changed.
PerkInstance RollNewRandomItemPerkInstance(const Player&, const ItemInstance&);
// Adds, removes and changes the item's perks until they suit its type, its rarity and the skills that the
// player has unlocked.
void enforcePerkLegality(const Player&, ItemInstance&);

// Returns the player's item of this type, or of any, with the highest level + rank; null if he has none.
const ItemInstance* getHighestLevelItemOwned(const Player&, data::ItemType = {});
// Returns the level to show for an item. In the first districts it can be a fixed one. Nothing uses this yet.
int getRiggedItemLevel(const Player&, const ItemInstance&);

// Returns the price of one rank in coins: from `toRank` - 1 to `toRank`.
double getAdjustedItemUpgradeCost(int toRank);
// Returns the price in coins of the next `numRankUps` ranks after `fromRank`. The last one can be a fraction
// of a rank.
double itemCumulativeUpgradeCost(int fromRank, double numRankUps);
// Returns how many ranks `availableCash` pays for, beginning with the rank `firstNewRank`; at most 10,000.
int getPossibleUpgradeAmountForCost(int firstNewRank, double availableCash);
// Returns the price of the next `upgrades` item ranks that the player cannot afford. `coinsToCome`: coins
// that he will get, which count as his already.
double priceOfNextUnaffordableUpgrades(const Player&, double upgrades, double coinsToCome);
}  // namespace GameLogic
