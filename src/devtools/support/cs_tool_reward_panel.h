#pragma once
#include <string>
#include <vector>

#include "online/support.h"

namespace DebugView {
// What an operator has typed into the form for a gift.
struct CSToolRewardPanel {
  // Something that a gift can contain in any amount, such as a currency. `part` is its field in the reward.
  struct AmountKind {
    const char* label;
    int online::RemoteRewardData::*part;
  };
  static const std::vector<AmountKind>& amounts();

  std::string reason, pet;           // why the player gets the gift, and the id of a pet; empty: no pet
  std::vector<std::string> written;  // how much of each thing in amounts() the gift contains, as text
  // Monsters' materials, each written like "dino Rare 20".
  std::vector<std::string> parts;
  CSToolRewardPanel();

  // Throws if an amount or a line of `parts` is malformed.
  online::CSToolSendRewardPacket packetFor(int64_t player) const;
};

// A gift that is sent often, with a name. The file templates.txt in homeFolder() has all of them.
struct CSToolRewardTemplate : online::RemoteRewardData {
  FreeText TemplateName;
  std::vector<FreeText> Parts;  // monsters' materials, such as "dino Rare 20"
  FIELDS_OF(online::RemoteRewardData, TemplateName, Parts)
};
// Returns the stored templates; none if there is no file. If the file is malformed, renames it and throws.
std::vector<CSToolRewardTemplate> readTemplates();
void writeTemplates(std::vector<CSToolRewardTemplate>);
CSToolRewardPanel formFromTemplate(const CSToolRewardTemplate&);
// Adds the template's amounts and materials to the form. Replaces the form's pet if the template has one, and
// fills in the reason if it is empty.
void addTemplateToForm(CSToolRewardPanel&, const CSToolRewardTemplate&);
}  // namespace DebugView
