#include "menus/support/zendesk_helper.h"

#include "core/container/project_context.h"
#include "services/support/lumo_zendesk.h"

namespace menus {

// A screen that is shown by itself has no support to ask.
void ZendeskHelper::OnCreate() {
  _support = core::FindService<services::LumoZendesk>();
  if (_support) _support->UpdateMessagesCount.Add<&ZendeskHelper::Show>(this);
}

void ZendeskHelper::OnEnable() {
  if (!_support) return;
  _support->RequestUnreadMessagesCount();
  Show(_support->MessagesCount);
}

void ZendeskHelper::Show(int count) {
  constexpr int Most = 9;
  _counter->SetActive(count > 0);
  _counterText->SetText(count <= Most ? std::to_string(count) : "");
}

}  // namespace menus
