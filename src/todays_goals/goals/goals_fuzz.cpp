#include "todays_goals/goals/test_todays_goals.h"

// Plays some days of goals for which the service sends anything in one place. Inputs are what it
// sends, with a line before it that says where: a resource of the packages, such as "Balance" or
// "Content", or the name of an answer, "tdg-content".

namespace todays_goals {
namespace {

struct Player : TodaysGoalsTest {
  void TestBody() override {}

  std::map<std::string, std::string> Resources() const {
    return {{"Balance", json.ToJson(balance)},
            {"Sequence", json.ToJson(tasks)},
            {"Settings", json.ToJson(times)},
            {"Content", R"({"Content":["10","11"]})"}};
  }
  void Play(const std::string& name, const std::string& text) {
    auto resources = Resources();
    if (resources.contains(name)) {
      resources[name] = text;
      first.Answer("/a/goals.qpk", Pack(resources));
      first.Answer("/a/levels/1.qpk", Pack(resources));
    } else {
      service.Answer("/api/v1/" + name, Tagged(text, "2"));
    }
    for (const int day : {1, 2, 3, 10, 31}) {
      SetTime(day, 9);
      Begin();
      Settle();
      if (!Ui().IsInitialized()) continue;
      State();
      Goals();
      game.Reach(Ui().Data());
      TodaysGoalsTest::Play();
      game.LevelCompleted.Raise("", 60, "Easy");
      State();
      SetTime(day, 23);
      Frame();
      State();
    }
  }
};

}  // namespace
}  // namespace todays_goals

// An empty folder of inputs gets what a good service sends.
extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
  const std::filesystem::path last = (*arguments)[*count - 1];
  if (!std::filesystem::is_directory(last) || !std::filesystem::is_empty(last)) return 0;
  auto texts = todays_goals::Player().Resources();
  texts["tdg-balance"] = R"({"url":"/goals.qpk","updated_at":"1"})";
  texts["tdg-content"] =
      R"({"content":[{"sequence":1,"url":"/levels/1.qpk","updated_at":"1"}],"max_sequence":1})";
  texts["coord"] = R"({"content":{"cdn":["http://127.0.0.1/a"]}})";
  for (const auto& [name, text] : texts) engine::WriteWhole(last / name, name + "\n" + text);
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  const std::string input(data, data + size);
  const std::size_t end = input.find('\n');
  if (end == input.npos || !std::ranges::all_of(input.substr(0, end), [](char c) {
        return c == '-' || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
      }))
    return -1;
  todays_goals::Player player;
  player.Play(input.substr(0, end), input.substr(end + 1));
  return 0;
}
