/*
 * Puts the template that the settings name for this placement into the play button's row, and
 * shows or hides it on request.
 */
#include "daily_challenge/results/daily_challenge_play_button_content.h"

#include "core/container/project_context.h"
#include "daily_challenge/progress/daily_challenge_settings.h"
#include "engine/scene/template.h"

namespace daily_challenge {

void DailyChallengePlayButtonContent::OnCreate() {
  const auto& settings = core::Service<DailyChallengeSettings>().PlayButtonContent;
  const std::string& name = placement == Placement::Banner ? settings.BannerTemplate
                            : placement == Placement::Calendar
                                ? settings.PlayButtonTemplate
                                : settings.PlayButtonLoseScreenTemplate;
  // Without a name or a template _instance stays null, and SetShown then does nothing.
  const engine::Template* content = name.empty() ? nullptr : engine::Template::Named(name);
  _instance = content ? content->Instantiate(&Owner()) : nullptr;
  if (!_instance) return;
  // The content hears clicks only if it has such a component somewhere inside; plain decoration
  // needs none.
  if (auto* listener = _instance->GetInChildren<DailyChallengePlayButtonAbstractContent>())
    _button->Clicked.Add<&DailyChallengePlayButtonAbstractContent::OnClick>(listener);
}

void DailyChallengePlayButtonContent::SetShown(bool isShown) {
  if (_instance) _instance->SetActive(isShown);
}

}  // namespace daily_challenge
