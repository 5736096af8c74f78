/*
 * Turns the command line into a running game. Start hands the options to the plugins, sets up the
 * project with MakeProject and then takes one of two ways: the GDPR scene, or straight into a
 * level once the project is ready. For the second, FindLevel reads the level's name and Play
 * passes its configuration to the game scene through CrossSceneData. When the player's data is
 * deleted, BeginWithoutData makes the project anew and goes to the GDPR scene.
 */
#include "app/start.h"

#include "app/notice.h"
#include "app/player_data.h"
#include "app/sudoku_project_context.h"
#include "awards/debug/awards_edm_window.h"
#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "core/util/text_extensions.h"
#include "engine/app/app.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/scene/template.h"
#include "puzzle/session/level_provider.h"
#include "puzzle/session/start_level_controller.h"
#include "services/device/deep_link_helper.h"
#include "services/local/analytics_plugin.h"
#include "services/local/consent_plugin.h"
#include "services/local/device_plugins.h"
#include "stats/debug/stats_debug_buttons.h"
#include "ui/themes/global_fade.h"
#include "ui/themes/i_theme_manager.h"
#include "ui/windows/client_windows.h"

namespace app {
namespace {

using core::ProjectContext;
using namespace puzzle;

// Ignores case, so "Killer" and "killer" name the same member. The first match is returned, and an
// unknown name gives nullopt.
template <class Enum>
std::optional<Enum> MemberNamed(const std::string& name) {
  for (const Enum member : engine::EnumValues<Enum>())
    if (core::ToLower(engine::EnumName(member)) == core::ToLower(name)) return member;
  return std::nullopt;
}

// A level by its mode, difficulty and number, "killer:hard:12"; null when there is none.
std::unique_ptr<LevelConfig> FindLevel(const std::string& text) {
  // For "killer:hard:12" the colons are at 6 and 11, so the difficulty is the 4 characters from 7.
  // Without any colon first + 1 wraps round to 0, which does no harm, as the next line checks
  // first as well.
  const auto first = text.find(':'), second = text.find(':', first + 1);
  if (first == text.npos || second == text.npos) return nullptr;
  const auto mode = MemberNamed<GameMode>(text.substr(0, first));
  const auto difficulty = MemberNamed<LevelDifficulty>(text.substr(first + 1, second - first - 1));
  const auto id = core::ParseInteger(text.substr(second + 1));
  // MathPuzzle is a member of GameMode, but is refused here like an unknown name.
  if (!mode || mode == GameMode::MathPuzzle || !difficulty || !id) return nullptr;
  return core::Service<LevelProviders>().Default.TryGetLevelData(
      *mode, {.Id = static_cast<int>(*id), .Difficulty = difficulty});
}

// {"level":"killer:hard:12"}
std::string AsJson(const std::vector<std::string>& options) {
  engine::OrderedMap<std::string, std::string> values;
  // Takes names and values in pairs and cuts the two dashes off each name, which must therefore
  // have at least two characters. A last name without a value is left out: "--a", "1", "--b" gives
  // {"a":"1"}.
  for (std::size_t i = 0; i + 1 < options.size(); i += 2)
    values[options[i].substr(2)] = options[i + 1];
  return engine::ToJson(values);
}

// Brings an empty world so far that a scene can come.
SudokuProjectContext& MakeProject(engine::App& program) {
  services::DeepLinkHelper::Clear();
  auto& project = static_cast<SudokuProjectContext&>(ProjectContext::Instance());
  // A link that comes before the project is ready is only kept in DeepLink; later ones are
  // followed at once.
  program.ErrandCame.Add(&project, [&project](const std::string& link) {
    services::EngineUtilsPlugin::DeepLink = link;
    if (project.IsReady()) services::DeepLinkHelper::ProcessDeepLinkFromBackground();
  });
  engine::Template::Named("themes/global_fade")
      ->Instantiate<ui::GlobalFade>(&engine::World::Get().Persistent().Root())
      ->Init();
  if (program.Options().Find("--debug"))
    project.Ready.Add(&project, [] {
      awards::AwardsEdmWindow::Make(ui::ClientWindows::Get());
      stats::StatsDebugButtons::Make();
    });
  return project;
}

// Nothing alive could write down again what is deleted.
void BeginWithoutData(engine::App& program) {
  // Inside, the order matters: the data goes first, and only then is a new project made that could
  // read it. The options --level and --theme are not applied again.
  program.BeginAnew([&program] {
    services::ConsentPlugin::IsDeletionToBeTold = DeletePlayerData();
    MakeProject(program);
    core::SceneHelper::LoadScene(core::ProjectScenes::GDPR);
  });
}

// Everything is set before the load. Data is null so that no progress of an earlier level comes
// along.
void Play(std::unique_ptr<LevelConfig> level) {
  auto& crossSceneData = core::Service<CrossSceneData>();
  crossSceneData.Config = std::move(level);
  crossSceneData.Data = nullptr;
  crossSceneData.SetLevelMetaInfo(std::make_shared<DefaultLevelMetaInfo>());
  core::SceneHelper::LoadScene(core::ProjectScenes::Game);
}

}  // namespace

const std::vector<engine::KnownOption> Options{
    {"--debug", "", "helps developers: names levels, makes awards, shows texts"},
    {"--events", "FILE", "writes there what the game would tell its makers"},
    {"--link", "LINK", "opens what this link leads to; the link alone does, too"},
    {"--level", "BOARD:DIFFICULTY:NUMBER",
     "starts this level, such as killer:hard:12; other boards are classic (easy, fast, giant), "
     "jigsaw, moreless, kakuro and evenodd"},
    {"--theme", "White|Sepia|Black|Color", "changes the colours"}};

void Start(engine::App& program) {
  services::LumoUtilsPlugin::LaunchParameters = AsJson(program.Options().Rest);
  if (const auto file = program.Options().Find("--events"))
    services::AnalyticsPlugin::WriteTo(*file);
  services::EngineUtilsPlugin::DeepLink = program.Options().Find("--link").value_or("");
  program.SetIcon(engine::Sprite::Named("menus/start/app_icon"));
  // This handler and the one for Ready hold the program by reference, so it has to outlive both.
  services::ConsentPlugin::DataDeleted = [&program] { BeginWithoutData(program); };
  auto& project = MakeProject(program);
  if (const auto name = program.Options().Find("--theme")) {
    const auto theme = engine::EnumFrom<ui::ThemeState>(*name);
    // A wrong theme ends the start here, before any scene is loaded.
    if (!theme)
      throw engine::WrongOption("There is no theme " + *name + "; --help names them all.");
    core::Service<ui::IThemeManager>().SetTheme(*theme);
  }
  const auto wanted = program.Options().Find("--level");
  if (!wanted) return core::SceneHelper::LoadScene(core::ProjectScenes::GDPR);

  ui::GlobalFade::Instance()->ShowInstant();
  // Added before the calls below set the project going, so that Ready is not missed. The name is
  // copied, because wanted is gone when Start returns.
  project.Ready.Add(&project, [&program, name = *wanted] {
    Notice::Make();
    if (auto level = FindLevel(name)) return Play(std::move(level));
    engine::LogError("There is no level " + name + ": name it like killer:hard:12");
    // A wrong level ends the program with code 2 instead of falling back to the start screen.
    program.Quit(2);
  });
  // This way does not load the GDPR scene, so the controller is initialised and the consent passed
  // on directly.
  core::Service<services::ILumoAppController>().Initialize();
  project.OnGdprAccepted();
}

}  // namespace app
