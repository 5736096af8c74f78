/*
 * Feeds hand-made replies to BackendSingleResponse::Read and checks only whether something comes
 * back, not what it holds. Reply puts each text together from parts, so a case names just the part
 * that differs. The first test reads with nothing known, the second against a kept reply with
 * tournament "a" or one without any.
 */
#include "tournaments/league/tournaments_response.h"

#include <gtest/gtest.h>

namespace tournaments {
namespace {

// A reply with something else in one place, "" where that is left out.
struct Reply {
  std::string Name = R"("username":"me","application":{"has_max_score":true})";
  std::string Tournament = "tournament", Id = "a", More;  // the part that it stands in
  std::string Info = R"("start_time":1,"end_time":2,"trophies":[])";
  std::string Rest;

  // Rest goes in before the last brace, outside the tournament, while More stands inside it after
  // the uuid. So both must bring their own leading comma, and a Rest of "]" breaks the text
  // itself.
  std::string Text() const {
    std::string text = "{" + Name;
    if (!Tournament.empty())
      text += ",\"" + Tournament + R"(":{"uuid":")" + Id + "\"" + More +
              (Info.empty() ? "" : R"(,"info":{"name":"n",)" + Info + "}") + "}";
    return text + Rest + "}";
  }
};

std::string Scores(const std::string& rows) { return ",\"scores\":[" + rows + "]"; }

// Limits are tried from both sides: max_place 1 passes and 0 does not. An end_time of
// 9000000000000000000 fits its 64 bits, yet is no moment of a calendar; a ts of 9000000000 is too
// big for a 32-bit int. A list of scores needs a row with "p":true.
TEST(BackendSingleResponse, ADamagedReplyIsNone) {
  const std::string gold = R"("type":"total_score","medal":"gold")";
  const struct {
    Reply Told;
    bool IsGood;
  } cases[] = {
      {{}, true},
      {{.Tournament = ""}, true},
      {{.Name = R"("username":"","application":{})"}, false},
      {{.Name = R"("username":"me")"}, false},
      {{.Id = ""}, false},
      {{.More = R"(,"timezone":13)"}, false},
      {{.Info = ""}, false},
      {{.Info = R"("start_time":2,"end_time":2,"trophies":[])"}, false},
      {{.Info = R"("start_time":1,"end_time":2)"}, false},
      {{.Info = R"("start_time":1,"end_time":9000000000000000000,"trophies":[])"}, false},
      {{.Info = R"("start_time":1,"end_time":2,"trophies":[{"max_place":1,)" + gold + "}]"}, true},
      {{.Info = R"("start_time":1,"end_time":2,"trophies":[{"max_place":0,)" + gold + "}]"}, false},
      {{.Info = R"("start_time":1,"end_time":2,"trophies":[{"max_place":1,"type":"total_score",)"
                R"("medal":"Gold"}])"},
       false},
      {{.More = Scores("")}, false},
      {{.More = Scores(R"({"u":"x"})")}, false},
      {{.More = Scores(R"({"u":"x","p":true})")}, true},
      {{.More = Scores(R"({"u":"x","p":true},null)")}, false},
      {{.More = Scores(R"({"u":"x","p":true,"ts":-1})")}, false},
      {{.More = Scores(R"({"u":"x","p":true,"ts":9000000000})")}, false},
      {{.Rest = R"(,"achievements":[{"trophy":"t","claimed_at":1,)" + gold + "}]"}, true},
      {{.Rest = R"(,"achievements":[{"trophy":"t","claimed_at":0,)" + gold + "}]"}, false},
      {{.Rest = "]"}, false},
  };
  // The rows have no names, so a failure prints the text that was read.
  for (const auto& [reply, isGood] : cases)
    EXPECT_EQ(BackendSingleResponse::Read(reply.Text(), nullptr).has_value(), isGood)
        << reply.Text();
}

TEST(BackendSingleResponse, AReplyGoesWithWhatIsKnown) {
  const auto known = BackendSingleResponse::Read(Reply().Text(), nullptr);
  // The same player and application, but no tournament runs.
  auto idle = known;
  idle->tournament.reset();
  const std::string next = R"(,"tournament":{"uuid":"b","info":{"name":"n","start_time":2,)"
                           R"("end_time":3,"trophies":[]}})";
  // Some parts may be absent only because they are known: info for the same uuid, or the username.
  // A result must belong to the known tournament "a", unless its status is "not.found", which
  // passes even with "b".
  const struct {
    const char* Why;
    const std::optional<BackendSingleResponse>& Known;
    Reply Told;
    bool IsGood;
  } cases[] = {
      {"news of the same one", known, {.Info = ""}, true},
      {"of another", known, {.Id = "b"}, false},
      {"its result", known, {.Tournament = "tournament_result"}, true},
      {"and the next one", known, {.Tournament = "tournament_result", .Rest = next}, true},
      {"another's result", known, {.Tournament = "tournament_result", .Id = "b"}, false},
      {"it was withdrawn",
       known,
       {.Tournament = "tournament_result", .Id = "b", .More = R"(,"status":"not.found")"},
       true},
      {"a new one", idle, {.Id = "b"}, true},
      {"that nobody knows", idle, {.Id = "b", .Info = ""}, false},
      {"a result out of the blue", idle, {.Tournament = "tournament_result"}, false},
      {"nothing", known, {.Name = R"("username":"")", .Tournament = ""}, true},
  };
  for (const auto& [why, before, reply, isGood] : cases)
    EXPECT_EQ(BackendSingleResponse::Read(reply.Text(), &*before).has_value(), isGood) << why;
}

}  // namespace
}  // namespace tournaments
