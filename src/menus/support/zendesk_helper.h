#pragma once
#include "engine/scene/node.h"
#include "engine/ui/graphics/text.h"

namespace services {
class LumoZendesk;
}

namespace menus {

// The badge of unread answers, for any screen: up to 9 it has their number.
//
//   <use template="menus/support/badge" at="top-right"/>
class ZendeskHelper : public engine::Component {
 public:
  void OnCreate() override;
  void OnEnable() override;

 private:
  void Show(int count);

  services::LumoZendesk* _support = nullptr;
  engine::Ref<engine::Node> _counter;
  engine::Ref<engine::Text> _counterText;

 public:
  using Described = engine::Fields<&ZendeskHelper::_counter, &ZendeskHelper::_counterText>;
};
inline const bool ZendeskHelperKnown = engine::Know<ZendeskHelper>();

}  // namespace menus
