#pragma once
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "online/records/inbox.h"

namespace server {
// A letter that players find in their inbox. Its texts are LETTER_…_TITLE and LETTER_…_TEXT, with the id in
// between. A player gets it once, as soon as he has reached all of its first four numbers.
struct Letter {
  static constexpr std::string_view table = "Data/DatabaseObjects/LetterDatabase";
  FreeText m_id;
  int m_day = 0;          // days since the player's first letter
  int m_district = 0;     // that the player has reached, from 1
  int m_daysAway = 0;     // days without a login, before this one
  int m_missionSets = 0;  // number of completed sets
  int m_lasts = 0;        // days for which it can be read; 0: for ever
  online::InboxMessageIconType m_stamp{};
  data::RewardId m_rewardId;  // the gift in the letter; may be empty
  FreeText m_link;
  online::MessageDeepLinkLocation m_opens = online::MessageDeepLinkLocation::Unknown;
  WORDS(m_id)
  FIELDS(m_id, m_day, m_district, m_daysAway, m_missionSets, m_lasts, m_stamp, m_rewardId, m_link, m_opens)

  std::string text(std::string_view part) const;  // key of its text; `part` is "TITLE" or "TEXT"
  void checkContent() const;
};
using LetterDatabase = data::TypedDatabase<Letter>;
}  // namespace server
