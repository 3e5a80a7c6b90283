#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "features/developer/reskin/ReskinFiles.h"
#include "slots/config/SlotGameConfig.h"

namespace services {
struct AudioTrack;
}

namespace features::developer {

// A single picture of a game's screen and its file: {"file": "background", "image": "Background/Regular"}.
struct ReskinBackground {
  std::string file = field("file"), image = field("image");
};

// A slot in the clothes of a reskin. What it shows and plays goes by name, so dressing gives other names to its
// pictures and sounds, and undressing gives the old ones back.
class GameReskin {
 public:
  GameReskin(Object* game, Asset<slots::SlotGameConfig> config, const std::string& base);  // asks for every file
  ~GameReskin();                                                                           // as it was

  void Want(const std::vector<ReskinBackground>& backgrounds);
  bool HasAll() const { return files.IsDone(); }
  int PutOn();  // whatever has arrived until now; says how many files that is

 private:
  using Names = std::map<std::string, std::string>;  // old and new ones
  void WantPicture(const std::string& folder, const std::string& name);
  void WantAnimations(const slots::SlotIcon& icon);
  void WantSounds();
  void ReskinAnimations(slots::SlotAnimationConfig all);
  void SetAnimations(const slots::SlotAnimationConfig& all);
  void Rename(const Names& pictureNames, const Names& soundNames);

  Ref<Object> game;
  Asset<slots::SlotGameConfig> config;
  std::optional<slots::SlotAnimationConfig> animations;  // its own
  std::vector<std::shared_ptr<services::AudioTrack>> tracks;
  std::vector<std::pair<Ref<Image>, std::string>> backgrounds;  // and their new pictures
  Names pictures, sounds, formerPictures;
  ReskinFiles files;
};

}  // namespace features::developer
