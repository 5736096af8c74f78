#pragma once
#include "core/content/content_source.h"
#include "services/ab/lumo_ab_controller.h"
#include "services/session/lumo_app_controller.h"
#include "todays_goals/content/todays_goals_content.h"
#include "todays_goals/goals/todays_goals_settings.h"

namespace todays_goals {

// Talks to the content service of the goals, and to the hosts that it names.
class TodaysGoalsBackendApi {
 public:
  using Hosts = core::ContentReply<core::HostsReply>;
  using Balance = core::ContentReply<TodaysGoalsBackendBalanceModel>;
  using Packages = core::ContentReply<TodaysGoalsBackendContentModel>;

  TodaysGoalsBackendApi(core::IWebRequestProvider& web, const TodaysGoalsSettings& settings,
                        const core::IJsonProvider& json, const services::ILumoAppController& app,
                        const services::LumoAbController& ab)
      : _source(web, json, settings.Url), _settings(settings), _app(app), _ab(ab) {}

  engine::RoutineFor<Hosts> RequestCdn() const;
  engine::RoutineFor<Balance> RequestBalance(std::string savedHash) const;
  // From the pack with this number on.
  engine::RoutineFor<Packages> RequestPackages(int offset, std::string savedHash) const;
  // A pack, by its full address.
  engine::RoutineFor<core::ContentReply<engine::Bytes>> RequestResource(std::string url) const;

  // For events, why there is no content: "timeout", "no_internet", or a number.
  static std::string ErrorOf(const core::ContentAnswer& answer);

 private:
  core::WebRequestOptions Options() const;

  const core::ContentSource _source;
  const TodaysGoalsSettings& _settings;
  const services::ILumoAppController& _app;
  const services::LumoAbController& _ab;
};

}  // namespace todays_goals
