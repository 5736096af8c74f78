/*
 * Names the tests as enumerations and answers what the player's groups switch on. Type and member
 * names are matched as text against the names of tests and groups, so renaming one breaks the
 * match. SudokuAbController registers three tests up front; the others come with a message or are
 * fetched when first asked for. AppSpecificAbTestController compares the groups, and its questions
 * throw if they need a group before all tests have started.
 */
#pragma once
#include <functional>
#include <map>
#include <string>

#include "services/ab/lumo_ab_controller.h"

namespace services {

// The game's tests and their groups; settings/online.json tells what a player sees of them.
enum class ab_engine_new { ab_engine_new_out, ab_engine_new_off, ab_engine_new_on };
enum class ab_engine_old { ab_engine_old_out, ab_engine_old_off, ab_engine_old_on };
// There are two ways of being out. An empty or unknown group falls on the first member, so
// native_out is seen only when it is named.
enum class ab_killer_engine2_old {
  ab_killer_engine2_old_engine_out,
  ab_killer_engine2_old_native_out,
  ab_killer_engine2_old_off,
  ab_killer_engine2_old_on
};
enum class ab_native_engine {
  ab_native_engine_out,
  ab_native_engine_off,
  ab_native_engine_old_design_on,
  ab_native_engine_new_design1_on,
  ab_native_engine_new_design2_on
};
// IsNewUser treats as1 and as2 alike.
enum class ab_native_engine_v3_new {
  ab_native_engine_v3_new_out,
  ab_native_engine_v3_new_off,
  ab_native_engine_v3_new_as1,
  ab_native_engine_v3_new_as2
};
enum class ab_native_engine_v4_new {
  ab_native_engine_v4_new_out,
  ab_native_engine_v4_new_off,
  ab_native_engine_v4_new_as1,
  ab_native_engine_v4_new_as2
};
// IsNewUser asks for on alone, so off1 counts there like off.
enum class ab_native_engine_v5_new {
  ab_native_engine_v5_new_out,
  ab_native_engine_v5_new_off,
  ab_native_engine_v5_new_off1,
  ab_native_engine_v5_new_on
};
// IsOldTestsOut compares with the first member, so native_out does not count as out there; the
// same goes for the next two tests.
enum class ab_native_engine_old {
  ab_native_engine_old_engine_out,
  ab_native_engine_old_native_out,
  ab_native_engine_old_off,
  ab_native_engine_old_on
};
enum class ab_native_engine2_old {
  ab_native_engine2_old_engine_out,
  ab_native_engine2_old_native_out,
  ab_native_engine2_old_off,
  ab_native_engine2_old_on
};
enum class ab_native_engine3_old {
  ab_native_engine3_old_engine_out,
  ab_native_engine3_old_native_out,
  ab_native_engine3_old_off,
  ab_native_engine3_old_on
};
enum class ab_touch_new { ab_touch_new_out, ab_touch_new_off, ab_touch_new_on };
enum class ab_math_new { ab_math_new_out, ab_math_new_off, ab_math_new_list, ab_math_new_nolist };
enum class ab_numfirst_new { ab_numfirst_new_out, ab_numfirst_new_off, ab_numfirst_new_on };
enum class ab_onbrd_new { ab_onbrd_new_out, ab_onbrd_new_off, ab_onbrd_new_on };
// The member that turns the goals on bears the test's own name, so a message has the same text for
// test and group.
enum class ab_tdgoals_new {
  ab_tdgoals_out_new,
  ab_tdgoals_new,
  ab_tdgoals_control_new,
  ab_tdgoals_control1_new
};
// DiffProgressType calculates with these positions, so a member put in between shifts the types of
// those after it.
enum class ab_diffprogress_new {
  ab_diffprogress_new_out,
  ab_diffprogress_new_off,
  ab_diffprogress_new_stars1,
  ab_diffprogress_new_stars2,
  ab_diffprogress_new_games
};

// Registers those whose groups are told to everybody.
class SudokuAbController : public LumoAbController {
 protected:
  // Runs before messages are listened for, so these three have an entry, if only an empty one, by
  // the time AllTestsStarted is raised.
  void OnInitialize() override {
    AddTest<ab_engine_new>();
    AddTest<ab_engine_old>();
    AddTest<ab_killer_engine2_old>();
  }
};

// What the player's groups mean for the game. There once all tests have started.
class AppSpecificAbTestController : public engine::Trackable {
 public:
  explicit AppSpecificAbTestController(LumoAbController& tests);

  // Players of the earlier edition are no new ones: they have fewer difficulties to choose from.
  bool IsNewUser();
  // Not const, unlike the group checks below, because the answer goes into the cache.
  bool IsOldFromNative();
  bool IsOldTestsOut();
  bool NeedShowFilter() { return IsOldFromNative(); }  // in the statistics

  int DiffProgressType() const;  // 0: levels of difficulties are off
  bool IsTouchOn() const { return Is(ab_touch_new::ab_touch_new_on); }
  bool IsMathPuzzleEnabled() const {
    return IsMathPuzzleActionListEnabled() || Is(ab_math_new::ab_math_new_nolist);
  }
  bool IsMathPuzzleActionListEnabled() const { return Is(ab_math_new::ab_math_new_list); }
  bool IsNumberFirstInput2Enabled() const { return Is(ab_numfirst_new::ab_numfirst_new_on); }
  bool IsLevelOnBoarding() const { return Is(ab_onbrd_new::ab_onbrd_new_on); }
  bool IsTodayGoalsOn() const { return Is(ab_tdgoals_new::ab_tdgoals_new); }

 private:
  // Stays const although GetGroup may fetch and store a group: that changes the controller behind
  // the reference, not this object.
  template <class Test>
  bool Is(Test group) const {
    return _tests.GetGroup<Test>() == group;
  }
  // The answer is stored under the key alone, so each question needs a key of its own.
  bool Cached(const std::string& key, const std::function<bool()>& answer);
  // Drops everything whichever group changed, since one answer may rest on several tests.
  void ResetCache(const std::vector<std::string>&) { _cache.clear(); }

  LumoAbController& _tests;
  std::map<std::string, bool> _cache;  // until the groups change
};

}  // namespace services
