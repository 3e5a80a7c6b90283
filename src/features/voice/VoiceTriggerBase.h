#pragma once
#include <memory>
#include <vector>

#include "core/ControllersManager.h"
#include "engine/scene/Component.h"
#include "features/voice/VoiceController.h"

namespace features::voice {

// A component that carries out spoken commands. It says which, and the controller knows them while they are switched
// on.
class VoiceTriggerBase : public Component {
 public:
  void OnDisable() override { Register(false); }

 protected:
  template <class C>
  void Serve(VoiceAction action, void (C::*handler)(const VoiceCommandContext&, const VoiceCallback&)) {
    triggers.push_back(std::make_unique<VoiceTrigger>(
        action, [this, handler](const VoiceCommandContext& command, const VoiceCallback& done) {
          (static_cast<C*>(this)->*handler)(command, done);
        }));
  }
  void Register(bool on) {
    auto* controller = GetController<VoiceController>();
    if (!controller || isRegistered == on) return;
    isRegistered = on;
    for (const auto& trigger : triggers)
      if (on) controller->RegisterTrigger(trigger.get());
      else controller->UnregisterTrigger(trigger.get());
  }

 private:
  std::vector<std::unique_ptr<VoiceTrigger>> triggers;
  bool isRegistered = false;
};

}  // namespace features::voice
