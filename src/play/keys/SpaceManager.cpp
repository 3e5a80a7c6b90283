#include "play/keys/SpaceManager.h"

#include "core/ControllersManager.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Touch.h"
#include "play/interfaces/ITurboGameManager.h"

namespace play {
namespace {

const Component::Known<SpaceManager> known;
constexpr const char* space = "Space";

}  // namespace

void SpaceManager::AddController(services::ISpaceHandler* handler) {
  if (std::ranges::any_of(spaceControllers, [&](const auto& one) { return one.Get() == handler; }))
    return MQLogger::LogError("Space Controller is already added");
  if (spaceControllers.empty()) isActive = true;
  spaceControllers.insert(spaceControllers.begin(), handler);
}

void SpaceManager::RemoveController(services::ISpaceHandler* handler) {
  std::erase_if(spaceControllers, [&](const auto& one) { return !one || one.Get() == handler; });
}

void SpaceManager::OnFrame() {
  if (!isActive || spaceControllers.empty()) return;
  const Touch& touch = Touch::Current();
  auto* field = touch.Selected() ? touch.Selected()->Get<InputField>() : nullptr;
  if (field && field->IsFocused()) return;  // the player is writing a text
  if (touch.WasKeyPressed(space)) Pressed.Raise(true);
  if (!touch.WasKeyReleased(space)) return;
  Pressed.Raise(false);
  auto* turbo = FindController<ITurboGameManager>();
  double delay = clickDelay * (turbo ? turbo->CurrentTimeScale() : 1.0);
  if (Time().game - lastClickTime <= delay) return;
  lastClickTime = Time().game;
  std::erase_if(spaceControllers, [](const auto& one) { return !one; });
  if (!spaceControllers.empty()) spaceControllers.front()->OnSpaceClick();
}

}  // namespace play
