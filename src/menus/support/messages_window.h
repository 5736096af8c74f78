/*
 * Declares the window that lists messages handed over as plain strings, each shown through a
 * template.
 */
#pragma once
#include "engine/scene/template.h"
#include "menus/support/support_window.h"
#include "puzzle/progress/game_constants.h"

namespace menus {

// What support has written to the player.
class MessagesWindow : public SupportWindow, public ui::IOpen<std::vector<std::string>> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::Messages; }
  void Open(std::vector<std::string> messages) override;
  static std::vector<std::string> Example() {
    return {"Your cup of May is back.", "Thank you for telling us! We are looking for it."};
  }

 private:
  // Made once for each message, as a child of _messages.
  engine::TemplateRef messageTemplate;
  // Every Open destroys all children of _messages, so nothing lasting may stand in it. _nothing is
  // active only while the list is empty.
  engine::Ref<engine::Node> _messages, _nothing;

 public:
  using Described = engine::Extends<SupportWindow, &MessagesWindow::messageTemplate,
                                    &MessagesWindow::_messages, &MessagesWindow::_nothing>;
};
inline const bool MessagesWindowKnown = engine::Know<MessagesWindow>();

}  // namespace menus
