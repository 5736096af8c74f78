/*
 * Replaces the texts of the last opening with one for each message, in the order given, or shows
 * _nothing when there are none.
 */
#include "menus/support/messages_window.h"

#include "engine/ui/graphics/text.h"

namespace menus {

void MessagesWindow::Open(std::vector<std::string> messages) {
  _messages->DestroyChildren();
  for (const std::string& message : messages)
    messageTemplate.Get()->Instantiate<engine::Text>(_messages.Get())->SetText(message);
  _nothing->SetActive(messages.empty());
}

}  // namespace menus
