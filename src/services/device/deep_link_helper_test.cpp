/*
 * Puts links one after another into the local plug-in and checks which modules DeepLinkHelper
 * offers them to. The processors write into one shared string, so a case proves both who was asked
 * and in which order. Processors and callbacks are static in the helper, so they are added once
 * before the cases and removed with Clear at the end.
 */
#include "services/device/deep_link_helper.h"

#include <gtest/gtest.h>

#include "core/container/project_context.h"
#include "services/device/external_utils.h"
#include "services/local/device_plugins.h"
#include "services/local/local_plugins.h"

namespace services {
namespace {

std::string opened;

struct Module : IDeeplinkProcessor {
  Module(std::string name, bool canOpen) : Name(std::move(name)), CanOpen(canOpen) {}
  std::string Key() const override { return "orvanecagegrid://" + Name; }
  // The mark tells a refusal from silence: "closed- " was asked and said no, an empty string means
  // that nobody was asked.
  bool Handle(const std::string&) override {
    opened += Name + (CanOpen ? "+ " : "- ");
    return CanOpen;
  }
  std::string Name;
  bool CanOpen;
};

struct Project : core::ProjectContext {
  void InitContainer() override {
    Bind<IExternalUtils>(std::make_unique<ExternalUtilsController>());
  }
};

TEST(DeepLinks, EachIsOpenedByItsOwnModuleAndOnlyOnce) {
  engine::World world;
  LocalPlugins plugins;
  engine::Node::MakeRoot().Add<Project>();
  // The order of adding shows in the universal case: "closed" is asked first and refuses, and
  // "liveops" still gets its turn, which gives "closed- liveops+ ".
  DeepLinkHelper::Add(std::make_unique<Module>("closed", false));
  DeepLinkHelper::Add(std::make_unique<Module>("liveops", true));
  DeepLinkHelper::ProcessDumpDeepLink = [](const std::string&) { opened += "dump "; };
  const struct {
    const char* Link;
    bool IsOnStartScreen;
    const char* Opened;
  } cases[] = {
      {"orvanecagegrid://liveops?id=7", true, "liveops+ "},
      {"orvanecagegrid://liveops?id=7", false, ""},
      {"orvanecagegrid://closed", true, "closed- "},
      {"orvanecagegrid://universal?id=7", true, "closed- liveops+ "},
      {"orvanecagegrid://dump", true, "dump "},
      {"https://example.org", true, ""},
  };
  for (const auto& [link, isOnStartScreen, expected] : cases) {
    opened.clear();
    EngineUtilsPlugin::DeepLink = link;
    DeepLinkHelper::HandleLODeepLinks = isOnStartScreen;
    DeepLinkHelper::ProcessDeepLinkFromBackground();
    DeepLinkHelper::ProcessDeepLinkFromBackground();  // it was handed out
    EXPECT_EQ(opened, expected) << link;
  }
  // No processor took this link, yet it is cached, and the empty answer to the second question did
  // not replace it.
  EXPECT_EQ(DeepLinkHelper::CachedDeepLink, "https://example.org");
  DeepLinkHelper::Clear();
}

}  // namespace
}  // namespace services
