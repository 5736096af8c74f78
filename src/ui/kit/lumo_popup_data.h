#pragma once
#include <functional>
#include <optional>
#include <string>

namespace ui {

struct LumoPopupButtonData {
  std::string ButtonTextKey;
  std::function<void()> ButtonClick;
};

// What an alert says. Texts are keys of the language tables.
struct LumoPopupData {
  std::string TitleKey, TextKey;
  std::string ScreenId;
  LumoPopupButtonData Button1Data;
  std::optional<LumoPopupButtonData> Button2Data = {};
  // Over all that has a lower order on the screen; otherwise it lies where its manager has it.
  std::optional<int> SortingOrder = {};
  // What the back key does; the same as the first button where it is left out.
  std::function<void()> BackButtonClick = {};
};

}  // namespace ui
