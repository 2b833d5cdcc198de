#pragma once
#include <string>
#include <vector>

#include "online/support.h"

namespace DevTools {
// What an operator writes into the form of a gift.
struct GiftForm {
  // Currencies, potions and experience, each with its part of the reward.
  struct Amount {
    const char* label;
    int online::RemoteRewardData::*part;
  };
  static const std::vector<Amount>& amounts();

  std::string reason, pet;           // RewardID and PetID
  std::vector<std::string> written;  // for each amount
  std::vector<std::string> parts;    // "dino Rare 20": a monster's, the newest line first
  GiftForm();

  // What is no number, or no monster's parts, throws and says so.
  online::CSToolSendRewardPacket packetFor(int64_t player) const;
};

// Gifts that are sent again and again, by name. They stand in the file templates.txt in the home folder.
struct GiftTemplate : online::RemoteRewardData {
  FreeText TemplateName;
  std::vector<FreeText> Parts;  // the form's lines of them
  FIELDS_OF(online::RemoteRewardData, TemplateName, Parts)
};
std::vector<GiftTemplate> readTemplates();  // sets aside a file that is no list of them, and throws
void writeTemplates(std::vector<GiftTemplate>);
GiftForm formOf(const GiftTemplate&);
void append(GiftForm&, const GiftTemplate&);  // adds what is in it; what is no number counts as 0
}  // namespace DevTools
