/*
 * Passes a press of Escape to one handler at most. A single listener under the persistent root
 * keeps the handlers, and at each press picks the active one with the highest order. A
 * BackButtonHandler registers itself in OnCreate and takes its manager and its order from its own
 * node.
 */
#include "ui/windows/back_button.h"

#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input/input.h"

namespace ui {

// For all managers ------------------------------------------------------------------------------

BackButtonListener& BackButtonListener::Instance() {
  if (!_instance) {
    engine::Node& node =
        engine::Node::Make("BackButtonListener", &engine::World::Get().Persistent().Root());
    _instance = &node.Add<BackButtonListener>();
  }
  return *_instance;
}

void BackButtonListener::RegisterHandler(IBackButtonHandler* handler) {
  _handlers.insert(_handlers.begin(), handler);
}
void BackButtonListener::UnregisterHandler(IBackButtonHandler* handler) {
  std::erase(_handlers, handler);
}
IBackButtonHandler::~IBackButtonHandler() {
  // Reads _instance itself, since Instance() would make a listener only to leave it.
  if (BackButtonListener* listener = BackButtonListener::_instance.Get())
    listener->UnregisterHandler(this);
}

void BackButtonListener::OnCreate() {
  engine::Input::Get().KeyPressed.Add<&BackButtonListener::OnKey>(this);
}

void BackButtonListener::OnKey(const engine::KeyPress& key) {
  if (key.Name != "Escape" || key.IsRepeat) return;
  IBackButtonHandler* foremost = nullptr;
  // Only a higher order replaces the one found before, and the list has the latest first: of 10,
  // 10 and 0 the newer 10 wins.
  for (IBackButtonHandler* handler : _handlers)
    if (handler->IsActive() && (!foremost || handler->Order() > foremost->Order()))
      foremost = handler;
  if (foremost) foremost->Handle();
}

// For one of them -------------------------------------------------------------------------------

void BackButtonHandler::OnCreate() {
  _windowsManager = Owner().Get<IWindowsManager>();
  BackButtonListener::Instance().RegisterHandler(this);
}

bool BackButtonHandler::IsActive() const { return _windowsManager && _windowsManager->GetTop(); }

int BackButtonHandler::Order() const {
  const auto* canvas = Owner().Get<engine::Canvas>();
  return canvas ? canvas->Order() : 0;
}

void BackButtonHandler::Handle() {
  // A copy, so the action may change OnEscape while it runs.
  if (const Action onEscape = _windowsManager->OnEscape) onEscape();
}

}  // namespace ui
