/*
 * Loads MainScene half a second after it is asked to, holds it back until it is ready and
 * LoadingAwaiter isn't paused, and shows the progress as a percentage each frame.
 */
#include "app/startup/LoaderScene.h"

#include "core/ControllersManager.h"
#include "core/LoadingAwaiter.h"

namespace app {
namespace {

const Component::Known<LoaderScene> known;

constexpr float ready = 0.9f;  // where the engine's progress stops until the scene may show

}  // namespace

void LoaderScene::OnStart() {
  if (text) text->SetText("0%");
}

void LoaderScene::OnFrame() {
  // A progress of 0.9 shows as 100%.
  if (operation && text) text->SetText(std::to_string(static_cast<int>(operation->progress / ready * 100)) + "%");
}

void LoaderScene::StartLoadingScene() {
  // A second call does nothing.
  if (!std::exchange(started, true)) Load();
}

Routine LoaderScene::Load() {
  co_await Seconds(0.5);
  operation = World::Current().LoadScene("MainScene", false);
  co_await Until([this] {
    auto* awaiter = GetController<LoadingAwaiter>();
    return operation->progress >= ready && !(awaiter && awaiter->IsPaused());
  });
  operation->allowed = true;
}

}  // namespace app
