// The game without a window, played by commands. See Driver.
#include <unistd.h>

#include <iostream>

#include "app/game_commands.h"
#include "app/start.h"
#include "engine/base/clock.h"
#include "engine/sound/mixer.h"
#include "engine/testing/driver.h"
#include "ui/gallery/window_commands.h"

int main(int count, char** arguments) try {
  ui::gallery::AddWindowCommands();
  engine::AppOptions options = engine::AppOptions::Parse(count, arguments, app::Options);
  if (options.IsHelpWanted) {
    std::cout << engine::AppOptions::Help(app::Options) << "\nCommands:\n"
              << engine::Driver::Help();
    return 0;
  }
  options.HasWindow = false;
  engine::Clock::Get().Hold(engine::Clock::Get().UtcNow());
  engine::Mixer::Get().IsSilent = true;
  engine::App app(options);
  app::Start(app);

  engine::Driver driver(app);
  driver.Wait(1);  // the first screen is there, and to be touched, before the first command
  driver.Run("gone _fadeEffectImage");
  std::string line;
  while (!app.IsQuitting() && std::getline(std::cin, line)) {
    if (!engine::Driver::IsCommand(line)) continue;
    const std::string answer = driver.Run(line);
    std::cout << answer << std::endl;
    // A script has gone wrong; somebody at a keyboard tries again.
    if (engine::Driver::IsFailure(answer) && !isatty(STDIN_FILENO)) return 1;
  }
  app.End();
  return 0;
} catch (const std::exception& failure) {
  std::cerr << failure.what() << "\n";
  return 2;
}
