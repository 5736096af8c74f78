#pragma once
#include <functional>

#include "engine/scene/node.h"

namespace menus {

struct ClientActionSheetSettings {
  std::function<void()> NewGameAction = {};
  std::function<void()> ContinueAction = {};
  std::function<void()> ClosedAction = {};    // once it has gone, whatever was chosen
  engine::Ref<engine::Node> TargetRect = {};  // on tablets it stands over or under this one
  float OffsetY = 0;                          // so far from its middle
};

// Asks whether a level that was begun goes on or begins anew.
class IContinueSheet {
 public:
  virtual ~IContinueSheet() = default;
  virtual void Open(ClientActionSheetSettings settings) = 0;
};

}  // namespace menus
