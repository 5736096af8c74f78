/*
 * Reads the options, ends early if another copy runs on the same player folder, and otherwise
 * starts the game. The exit code is 2 for a wrong option and 1 for another failure; help and a
 * second copy give 0.
 */
#include <iostream>

#include "app/start.h"
#include "engine/device/folders.h"
#include "engine/device/only_copy.h"

int main(int count, char** arguments) {
  try {
    const auto options = engine::AppOptions::Parse(count, arguments, app::Options);
    if (options.IsHelpWanted) {
      std::cout << engine::AppOptions::Help(app::Options);
      return 0;
    }
    if (!engine::IsOnlyCopy(engine::Folders::For(options.Data).Player,
                            options.Find("--link").value_or(""))) {
      std::cerr << "The game runs already.\n";
      return 0;
    }
    engine::App app(options);
    app::Start(app);
    return app.Run();
  } catch (const engine::WrongOption& wrong) {
    std::cerr << wrong.what() << "\n";
    return 2;
  } catch (const std::exception& failure) {
    engine::App::ShowFailure(failure.what());
    return 1;
  }
}
