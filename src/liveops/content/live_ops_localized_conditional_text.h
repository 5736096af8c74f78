#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/text.h"
#include "liveops/contract/live_ops_reward_item.h"

namespace liveops {

// The text beside it depends on a value. Before there is one it is that of the first pair.
//
//   <Text/><LiveOpsLocalizedConditionalRewardValue>
//     <pairs><item value="Gold" key="event_gold"/></pairs>
//   </LiveOpsLocalizedConditionalRewardValue>
template <class T>
class LiveOpsLocalizedConditionalText : public engine::Component {
 public:
  struct Pair {
    T Value{};
    std::string Key;
    using Described =
        engine::Fields<engine::Named<&Pair::Value, "value">, engine::Named<&Pair::Key, "key">>;
  };

  // A value without a text changes nothing.
  void SetCondition(const T& value) {
    const auto found = std::ranges::find(_pairs, value, &Pair::Value);
    if (found == _pairs.end()) return;
    _isSet = true;
    Show(*found);
  }
  void OnCreate() override {
    if (!_isSet && !_pairs.empty()) Show(_pairs.front());
  }

 private:
  void Show(const Pair& pair) {
    if (auto* text = Owner().template Get<engine::Text>()) text->SetKey(pair.Key);
  }

  std::vector<Pair> _pairs;
  bool _isSet = false;

 public:
  using Described =
      engine::Fields<engine::Named<&LiveOpsLocalizedConditionalText::_pairs, "pairs">>;
};

// By the award that was won.
struct LiveOpsLocalizedConditionalRewardValue : LiveOpsLocalizedConditionalText<RewardValue> {
  using Described = engine::Extends<LiveOpsLocalizedConditionalText<RewardValue>>;
};
inline const bool ConditionalRewardValueKnown =
    engine::Know<LiveOpsLocalizedConditionalRewardValue>();

}  // namespace liveops
