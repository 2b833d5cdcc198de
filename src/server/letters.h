#pragma once
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "online/records/inbox.h"

namespace server {
// A letter that each player gets once in his inbox, when he meets all its conditions.
struct Letter {
  static constexpr std::string_view table = "Data/DatabaseObjects/LetterDatabase";
  // The letter with the id "welcome" has the texts LETTER_WELCOME_TITLE and LETTER_WELCOME_TEXT.
  FreeText m_id;
  int m_day = 0;          // days since the player's first letter: this letter does not come earlier
  int m_district = 0;     // lowest district in which the player can get the letter, counted from 1; 0: any
  int m_daysAway = 0;     // days that the player must have been away from the game to get this letter
  int m_missionSets = 0;  // sets of missions that the player must have completed to get this letter
  int m_lasts = 0;        // days for which the player can read the letter; 0: for ever
  online::InboxMessageIconType m_stamp{};
  data::RewardId m_rewardId;  // the gift in the letter; may be empty
  FreeText m_link;
  online::MessageDeepLinkLocation m_opens = online::MessageDeepLinkLocation::Unknown;
  WORDS(m_id)
  FIELDS(m_id, m_day, m_district, m_daysAway, m_missionSets, m_lasts, m_stamp, m_rewardId, m_link, m_opens)

  // Returns the key of a text of the letter; `part` is "TITLE" or "TEXT".
  std::string textKey(std::string_view part) const;
  void checkContent() const;
};
using LetterDatabase = data::TypedDatabase<Letter>;
}  // namespace server
