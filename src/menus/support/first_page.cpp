/*
 * Builds the page from its template under the persistent root, opens the privacy policy from its
 * link, and on acceptance removes the page before calling back.
 */
#include "menus/support/first_page.h"

#include "engine/scene/template.h"
#include "menus/settings/outside_page.h"

namespace menus {

FirstPage& FirstPage::Make(std::function<void()> onAccepted) {
  auto& page = *engine::Template::Named("menus/support/first_page")
                    ->Instantiate<FirstPage>(&engine::World::Get().Persistent().Root());
  page._description->LinkClicked.Add(&page, [] { OutsidePage::Open("privacy_policy"); });
  page._acceptButton->Clicked.Add(&page, [&page, onAccepted = std::move(onAccepted)] {
    page.Owner().Destroy();
    onAccepted();
  });
  return page;
}

void FirstPage::SetTexts(const char* titleKey, const char* textKey) {
  _title->SetKey(titleKey);
  // The link component shares its node with the text, which is why the text is reached through the
  // owner.
  _description->Owner().Get<engine::Text>()->SetKey(textKey);
}

}  // namespace menus
