#pragma once
#include "data/enums/menu_type.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"
#include "ui/menus/menu.h"

namespace PlayerView {
namespace menus {
struct ExampleDetails {
  static constexpr auto menu = data::MenuType::InfoPopupMenu;
  static constexpr auto content = "ExampleDetails";
  std::string monster;
};
}  // namespace menus

// The example screen of docs/screens.md: a list of cards. A tap on a card opens a popup with it.
class ExampleCollection : public MenuContent {
 public:
  Ref<ScrollList> List;
  FIELDS(List)

  void onPreShow() override;
  std::string title() const override { return "Sixty cards"; }
  void look(int row);
  CALLS(look)

 private:
  COMPONENT(ExampleCollection)
};

class ExampleDetails : public Shows<menus::ExampleDetails> {
 public:
  Ref<Image> Face;
  FIELDS(Face)

  void onPreShow() override { Face->sprite = m_shown.monster; }
  std::string title() const override { return m_shown.monster; }
  void forget() { start(m_asking, closeIfConfirmed()); }
  CALLS(forget)

 private:
  Routine<> closeIfConfirmed();
  RoutineHandle m_asking;
  COMPONENT(ExampleDetails)
};
}  // namespace PlayerView
