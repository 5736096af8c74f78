#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/ordered_map.h"
#include "engine/base/type_info.h"

namespace services {

// A group was asked for before there were any.
struct LumoAbInitializationException : std::logic_error {
  LumoAbInitializationException()
      : logic_error("Application needs to wait for event AllTestsStarted") {}
};

// The group that the player is in, for each test. A test is an enumeration whose name is the
// test's, and whose members are its groups; the first one stands for none.
//
//   if (tests.GetGroup<ab_touch_new>() == ab_touch_new::ab_touch_new_on) ...
class LumoAbController : public engine::Trackable {
 public:
  engine::Event<const std::string&, const std::string&> GroupUpdated;  // test, group
  engine::Event<const std::vector<std::string>&> ActualGroupsUpdated;
  engine::Event<> AllTestsStarted;  // once; groups can be read from now on

  // Tests that shall have a group, if only an empty one, before AllTestsStarted.
  void AddTest(std::string testName) { _tests.push_back(std::move(testName)); }
  void AddTests(const std::vector<std::string>& tests) {
    _tests.insert(_tests.end(), tests.begin(), tests.end());
  }
  template <class Test>
  void AddTest() {
    AddTest(std::string(engine::TypeOf<Test>().Name));
  }

  // Asks for the groups, as soon as requests are allowed.
  void Initialize();
  bool IsAllTestsStarted() const { return _isAllTestsStarted; }

  // All of these throw before AllTestsStarted. Empty: the player is in none.
  std::string GetGroup(const std::string& testName);
  bool IsGroup(const std::string& testName) { return !GetGroup(testName).empty(); }
  bool TryGetGroup(const std::string& testName, std::string& group) {
    group = GetGroup(testName);
    return !group.empty();
  }
  template <class Test>
  Test GetGroup() {
    return engine::EnumFrom<Test>(GetGroup(std::string(engine::TypeOf<Test>().Name)))
        .value_or(Test{});
  }

  template <class Test>
  bool TryGetGroup(Test& group) {
    group = GetGroup<Test>();
    return IsGroup(std::string(engine::TypeOf<Test>().Name));
  }

  std::vector<std::string> ActualGroups() const;  // those that are not empty
  const engine::OrderedMap<std::string, std::string>& TestsAndGroups() const { return _groups; }

 protected:
  virtual void OnInitialize() {}       // the last moment to add tests
  virtual void OnAllTestsStarted() {}  // right before everybody hears of it

 private:
  void Start();
  void OnMessage(const std::string& name, const std::string& data);
  void SetGroup(const std::string& testName, const std::string& group);

  std::vector<std::string> _tests;
  engine::OrderedMap<std::string, std::string> _groups;
  bool _isInitialized = false;
  bool _isAllTestsStarted = false;
};

}  // namespace services
