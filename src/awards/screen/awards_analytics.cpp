/*
 * Turns what happens on the awards screen into named analytics events, some with one parameter.
 * They all go out through Send, which adds the module's version last.
 */
#include "awards/screen/awards_analytics.h"

#include "services/analytics/orvane_analytics.h"

namespace awards {

using services::OrvaneAnalytics;

namespace {

void Send(OrvaneAnalytics event) { event.AddParam("module_ver", "1.6.4").Send(); }

}  // namespace

void AwardsAnalytics::Open() { Send(OrvaneAnalytics::Create("g_awards_open")); }

void AwardsAnalytics::Action(AwardsActions action) {
  Send(OrvaneAnalytics::Create("g_awards_action").AddParam("action", action));
}

void AwardsAnalytics::ToastShow(ToastType type) {
  Send(OrvaneAnalytics::Create("awards_toast_show").AddParam("type", type));
}

}  // namespace awards
