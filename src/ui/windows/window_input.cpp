#include "ui/windows/window_input.h"

namespace ui {

void WindowInput::SetBack(Action way, std::initializer_list<engine::Ref<engine::Button>> buttons) {
  _manager->OnEscape = [way, input = engine::Ref(WhileSubscribed())] {
    if (!input) return;
    engine::Selectable::PlaySound("Button");
    way();
  };
  for (const engine::Ref<engine::Button>& button : buttons)
    if (button) button->Clicked.Add(WhileSubscribed(), way);
}

void WindowInput::RunStep(const char* name, const std::function<void(Action onComplete)>& step,
                          Action onComplete) const {
  const auto next = std::make_shared<Action>(std::move(onComplete));
  const Action goOn = [next] {
    if (const Action action = std::exchange(*next, {})) action();
  };
  if (!RunHook(name, [&] { step(goOn); })) goOn();
}

void WindowInput::BeginInput(LumoUiMultiTouch multiTouch, const Action& onSubscribe) {
  _subscription = std::make_unique<engine::Trackable>();
  _multiTouchPolicy.Apply(multiTouch);
  // The window may open another one as soon as it takes input, so that comes last.
  if (RunHook("OnSubscribe", onSubscribe)) return;
  // One that is only half connected can still be left.
  if (_subscription && !_manager->OnEscape) BackBy();
}

void WindowInput::EndInput(LumoUiMultiTouch multiTouch, const Action& onUnsubscribe) {
  _subscription = nullptr;
  RunHook("OnUnsubscribe", onUnsubscribe);
  _multiTouchPolicy.Restore(multiTouch);
}

}  // namespace ui
