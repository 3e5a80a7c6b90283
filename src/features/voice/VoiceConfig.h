#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/data/Field.h"
#include "features/voice/Voice.h"
#include "play/records/VoiceTriggerResult.h"

namespace features::voice {

// One thing that can be said, in all its wordings.
struct VoiceCommandEntry {
  std::string CommandName = field("command");
  std::string ActionName = field("action");
  float ParsingAccuracy = field("accuracy", 0.0f);  // how alike the words must be; 0: as usual
  std::vector<std::string> Aliases = field("aliases");
};

struct NoiseSuppressionConfig {
  bool enabled = field("enabled", true);
  // Times the noise.
  float openThreshold = field("openThreshold", 3.0f), closeThreshold = field("closeThreshold", 2.0f);
};

NAMED_ENUM(VoiceControlDisplayOption, Widget = 0, SideAnimation = 1)

// The casino's "voice_control_config".
struct VoiceControlRemoteConfig {
  bool enabled = field("enabled", true);
  std::map<std::string, bool> enabledByLanguage = field("enabledByLanguage"),
                              enabledByPlatform = field("enabledByPlatform");
  std::vector<std::string> wakeWords = field("wakeWords");  // besides "белка"
  float wakeWordAccuracy = field("wakeWordAccuracy", 0.75f);
  float timeout = field("timeout", 5.0f);  // real seconds in which a command is expected
  std::string view = field("view", "Widget");
  std::vector<VoiceCommandEntry> commands = field("commands");
  float musicDuckCoefficient = field("musicDuckCoefficient", 0.3f),
        sfxDuckCoefficient = field("sfxDuckCoefficient", 0.5f);
  NoiseSuppressionConfig noiseSuppression = field("noiseSuppression");
};

}  // namespace features::voice
