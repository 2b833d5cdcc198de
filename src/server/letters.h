#pragma once
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "online/records/inbox.h"

namespace server {
// What players find in their letters; the texts are LETTER_…_TITLE and LETTER_…_TEXT, after the id. A letter
// comes once, as soon as all of its first four numbers are reached.
struct Letter {
  static constexpr std::string_view table = "Data/DatabaseObjects/LetterDatabase";
  FreeText m_id;
  int m_day = 0;          // since the player's first letter
  int m_district = 0;     // from 1
  int m_daysAway = 0;     // before this login
  int m_missionSets = 0;  // done to the end
  int m_lasts = 0;        // so many days it can be read; 0: for ever
  online::InboxMessageIconType m_stamp{};
  data::RewardId m_rewardId;  // a gift
  FreeText m_link;
  online::MessageDeepLinkLocation m_opens = online::MessageDeepLinkLocation::Unknown;
  WORDS(m_id)
  FIELDS(m_id, m_day, m_district, m_daysAway, m_missionSets, m_lasts, m_stamp, m_rewardId, m_link, m_opens)

  std::string text(std::string_view part) const;  // the key of its "TITLE" or "TEXT"
  void checkContent() const;
};
using LetterDatabase = data::TypedDatabase<Letter>;
}  // namespace server
