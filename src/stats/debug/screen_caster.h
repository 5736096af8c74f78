#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/routine.h"

namespace stats {

// Under what pictures are taken: a language, most often.
class IScreenCastCondition {
 public:
  virtual ~IScreenCastCondition() = default;
  virtual std::string Name() const = 0;
  virtual void Apply() = 0;
};

class IScreenCastConditionProvider {
 public:
  virtual ~IScreenCastConditionProvider() = default;
  virtual std::vector<std::shared_ptr<IScreenCastCondition>> GetConditions() const = 0;
};

class IScreenPathProvider {
 public:
  virtual ~IScreenPathProvider() = default;
  // Of a file, without its ending.
  virtual std::string GetPath(const IScreenCastCondition& condition,
                              const std::string& screenName) const = 0;
};

class IScreenshotMaker {
 public:
  virtual ~IScreenshotMaker() = default;
  virtual void Screenshot(const std::string& fileName) = 0;
};

// A screen, or several that are shown in the same way. Steps are waited for; any may be left out.
struct IterationDescription {
  struct Element {
    std::string Text;
    std::function<void()> Action = {};
  };
  using ElementStep = std::function<engine::Routine(const Element&)>;
  using Step = std::function<engine::Routine()>;

  std::vector<Element> Enumerable;
  std::string Name;  // stands behind that of every element
  ElementStep ActivateObject, DisableObject;
  Step OnStart, OnFinish;
  std::function<std::string(const Element&)> GetScreenName = [](const Element& element) {
    return element.Text;
  };
  std::function<bool(const Element&)> SkipCondition;

  IterationDescription() = default;
  // One screen: the action shows it, and it is complete so many seconds later.
  IterationDescription(std::function<void()> action,
                       std::function<std::string(const Element&)> getScreenName, double delay);

  std::string GetName(const Element& element) const { return GetScreenName(element) + Name; }
};

class IInstructionProvider {
 public:
  virtual ~IInstructionProvider() = default;
  virtual std::vector<IterationDescription> GetInstructions() const = 0;
  std::function<void()> OnStart, OnFinish;  // of all of them, under each condition
};

class IScreenCaster {
 public:
  virtual ~IScreenCaster() = default;
  virtual void StartMenuIteration(std::shared_ptr<IInstructionProvider> provider) = 0;
  std::function<void()> Finished;
};

// Takes a picture of every screen under every condition. That goes on over many frames, for as long
// as this object lives.
class ScreenCaster : public IScreenCaster {
 public:
  ScreenCaster(std::shared_ptr<IScreenshotMaker> screenshotMaker,
               std::shared_ptr<IScreenCastConditionProvider> conditions,
               std::shared_ptr<IScreenPathProvider> paths)
      : _screenshotMaker(std::move(screenshotMaker)),
        _conditions(std::move(conditions)),
        _paths(std::move(paths)) {}
  ~ScreenCaster() override { _run.Stop(); }

  void StartMenuIteration(std::shared_ptr<IInstructionProvider> provider) override;

 private:
  engine::Routine RunFullCycle(std::shared_ptr<IInstructionProvider> provider);
  engine::Routine ProceedInstruction(const IterationDescription& instruction);

  std::shared_ptr<IScreenshotMaker> _screenshotMaker;
  std::shared_ptr<IScreenCastConditionProvider> _conditions;
  std::shared_ptr<IScreenPathProvider> _paths;
  std::shared_ptr<IScreenCastCondition> _currentCondition;
  engine::RoutineHandle _run;
};

}  // namespace stats
