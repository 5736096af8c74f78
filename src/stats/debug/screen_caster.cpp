/*
 * Runs through all conditions, and under each through all instructions and their elements, as
 * coroutines that wait for one step before they begin the next. The condition in use is kept in a
 * member, from which the path of each picture is made.
 */
#include "stats/debug/screen_caster.h"

#include "core/util/routine_manager.h"

namespace stats {

using engine::Routine;

namespace {

// The element is taken by value, so the coroutine has its own copy for as long as it waits.
Routine Activate(IterationDescription::Element element, double delay) {
  if (element.Action) element.Action();
  co_await engine::Seconds(delay);
}

}  // namespace

// The only element has an empty text, so the name of the screen has to come from getScreenName.
IterationDescription::IterationDescription(std::function<void()> action,
                                           std::function<std::string(const Element&)> getScreenName,
                                           double delay)
    : Enumerable{{"", std::move(action)}},
      ActivateObject([delay](const Element& element) { return Activate(element, delay); }),
      GetScreenName(std::move(getScreenName)) {}

void ScreenCaster::StartMenuIteration(std::shared_ptr<IInstructionProvider> provider) {
  _run.Stop();
  _run = core::RoutineManager::Instance().StartCor(RunFullCycle(std::move(provider)));
}

Routine ScreenCaster::RunFullCycle(std::shared_ptr<IInstructionProvider> provider) {
  const auto conditions = _conditions->GetConditions();
  for (const auto& condition : conditions) {
    _currentCondition = condition;
    condition->Apply();
    if (provider->OnStart) provider->OnStart();
    // Asked for anew under each condition, after it is applied. The local copy has to outlive the
    // waits below, since ProceedInstruction only holds a reference.
    const auto instructions = provider->GetInstructions();
    for (const auto& instruction : instructions) co_await ProceedInstruction(instruction);
    if (provider->OnFinish) provider->OnFinish();
  }
  // Also reached when there were no conditions or no instructions.
  if (Finished) Finished();
}

Routine ScreenCaster::ProceedInstruction(const IterationDescription& instruction) {
  if (instruction.OnStart) co_await instruction.OnStart();
  for (const auto& element : instruction.Enumerable) {
    // Tested before activation, so a skipped element is neither shown, pictured nor taken away.
    if (instruction.SkipCondition && instruction.SkipCondition(element)) continue;
    if (instruction.ActivateObject) co_await instruction.ActivateObject(element);
    _screenshotMaker->Screenshot(_paths->GetPath(*_currentCondition, instruction.GetName(element)));
    co_await engine::EndOfFrame();
    if (instruction.DisableObject) co_await instruction.DisableObject(element);
  }
  if (instruction.OnFinish) co_await instruction.OnFinish();
}

}  // namespace stats
