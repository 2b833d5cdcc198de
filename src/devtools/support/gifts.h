#pragma once
#include <string>
#include <vector>

#include "online/support.h"

namespace DevTools {
// What an operator has typed into the form for a gift.
struct GiftForm {
  // Something that a gift can contain in any amount, such as a currency.
  struct AmountKind {
    const char* label;
    int online::RemoteRewardData::*part;  // field of a reward that holds the amount, such as CurrencyPremium
  };
  static const std::vector<AmountKind>& amounts();

  std::string reason, pet;           // reason for the gift, and id of a pet in it; empty: no pet
  std::vector<std::string> written;  // the typed amount for each entry of amounts()
  // Monsters' materials, each written like "dino Rare 20".
  std::vector<std::string> parts;
  GiftForm();

  // Throws if an amount or a line of `parts` is malformed.
  online::CSToolSendRewardPacket packetFor(int64_t player) const;
};

// A named gift that the support staff send often.
struct GiftTemplate : online::RemoteRewardData {
  FreeText TemplateName;
  std::vector<FreeText> Parts;  // monsters' materials, such as "dino Rare 20"
  FIELDS_OF(online::RemoteRewardData, TemplateName, Parts)
};
// Returns the stored templates. If their file is malformed, throws.
std::vector<GiftTemplate> readTemplates();
void writeTemplates(std::vector<GiftTemplate>);
GiftForm formOf(const GiftTemplate&);
// Adds the template's amounts, materials and pet to the form.
void addTemplateToForm(GiftForm&, const GiftTemplate&);
}  // namespace DevTools
