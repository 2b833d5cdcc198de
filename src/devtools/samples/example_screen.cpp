#include "devtools/samples/example_screen.h"

#include <array>

#include "ui/openings/popups.h"

namespace PlayerView {
DEFINE_COMPONENT(ExampleCollection)
DEFINE_COMPONENT(ExampleDetails)

namespace {
constexpr std::array monsters{"dino", "gorilla", "moth",  "dragon",   "yeti", "rabbit",
                              "pig",  "alien",   "plant", "tortoise", "blob", "robodino"};
constexpr int cards = 60, inFamily = 12;  // number of cards in the list, and in each family
// Kinds of rows in `List`. Each number is the index of the template that is copied for such a row.
constexpr int headline = 0, card = 1;

bool isHeadline(int row) { return row % (inFamily + 1) == 0; }
const char* monsterIn(int row) { return monsters[size_t(row % (inFamily + 1) - 1)]; }
}  // namespace

void ExampleCollection::onPreShow() {
  List->model = [](int row) { return isHeadline(row) ? headline : card; };
  List->fill = [](SceneObject& cell, int row) {
    if (isHeadline(row)) {
      cell.findDescendant("Text")->findHere<SmartText>()->text =
          "Family " + std::to_string(row / (inFamily + 1) + 1);
      return;
    }
    cell.findDescendant("m_monsterImage")->findHere<Image>()->sprite = monsterIn(row);
    cell.findHere<Button>()->click = {"look", std::to_string(row), &cell};
  };
  List->show(cards + cards / inFamily);
}

void ExampleCollection::look(int row) { openAbove(menus::ExampleDetails{monsterIn(row)}); }

Routine<> ExampleDetails::closeIfConfirmed() {
  const bool forgets = co_await askPlayer({.title = "Forget " + m_shown.monster + "?",
                                           .text = "It will not remember you, either.",
                                           .yes = "Forget",
                                           .no = "Never"});
  if (forgets) _Close();
}
}  // namespace PlayerView
