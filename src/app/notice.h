#pragma once
#include "engine/base/clock.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"

namespace puzzle {
class DbProvider;
}

namespace app {

// The line that stays on the screen while something is wrong that the player should know of: that
// nothing is saved, and why; that something was damaged. It also tells what became of the games of
// an earlier edition. A touch takes away what is over already.
class Notice : public engine::Component {
 public:
  // Makes the one of the whole run.
  static void Make();
  // No level can be opened at all.
  static void ShowNoLevels();

  void OnCreate() override;
  void OnUpdate() override;
  double SecondsUntilDue() const override;

 private:
  void Update();
  void OnClicked();
  void LookAgainLater();

  engine::Ref<engine::Button> _line;
  engine::Ref<engine::Text> _text;

  static inline engine::Ref<Notice> _instance;
  puzzle::DbProvider* _saves = nullptr;
  double _lookAgainAt = 0;  // whether the saves are still in trouble, in play time
  bool _hasLevels = true;
  bool _isDamageTold = false;
  const char* _refusal = nullptr;  // the key of why what is kept outside the saves is refused
  const char* _import = nullptr;   // the key of what there is to say of it

 public:
  using Described = engine::Fields<&Notice::_line, &Notice::_text>;
};
inline const bool NoticeKnown = engine::Know<Notice>();

}  // namespace app
