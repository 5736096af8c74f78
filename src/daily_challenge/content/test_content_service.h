#pragma once
// For tests: the world of a content service and the hosts that it names, all played by the test.
#include "core/packages/qpk_package_writer.h"
#include "core/web/test_web.h"
#include "daily_challenge/progress/test_daily_challenge.h"
#include "services/ab/lumo_ab_controller.h"
#include "services/session/lumo_app_controller.h"

namespace daily_challenge {

using core::TestHost;

class ContentServiceTest : public DailyChallengeTest, protected core::TestWeb {
 protected:
  struct App : services::LumoAppController {
    std::string Kuid() const override { return "player"; }
  };

  ContentServiceTest() { settings.Url = service.Url(); }

  static engine::Bytes Pack(const std::string& levels) {
    core::QPKPackageWriter pack;
    EXPECT_TRUE(pack.AddResource("levels", engine::ToBytes(levels)));
    return pack.ToBytes();
  }

  App app;
  services::LumoAbController ab;
};

}  // namespace daily_challenge
