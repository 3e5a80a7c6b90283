/*
 * Dresses a slot game in other pictures and sounds, and undresses it again. The constructor
 * gathers the names in use and asks for a file for each; Want does so for backgrounds, and belongs
 * before PutOn. Until its file arrives, a name stands in the maps as its own replacement. PutOn
 * exchanges names in icons, tracks, images and animations, and the destructor runs the same
 * exchange with the maps reversed.
 */
#include "features/developer/reskin/GameReskin.h"

#include "engine/base/Lists.h"
#include "services/audio/AudioSubManager.h"
#include "services/audio/StarterTracks.h"
#include "slots/kit/round/LineSlotView.h"

namespace features::developer {
namespace {

// Without a slash rfind gives npos, and npos + 1 wraps to 0, so the name comes back whole:
// symbols/wild and wild both give wild.
std::string LastPart(const std::string& name) { return name.substr(name.rfind('/') + 1); }

void Change(std::string& name, const std::map<std::string, std::string>& names) {
  if (auto found = names.find(name); found != names.end()) name = found->second;
}

std::map<std::string, std::string> Reverse(const std::map<std::string, std::string>& names) {
  std::map<std::string, std::string> reversed;
  // The way back needs distinct replacements: if two names shared one, only the later in the map's
  // order would be restored.
  for (const auto& [before, after] : names) reversed[after] = before;
  return reversed;
}

// All that a game plays: the tracks of its own, and those that the kit of slots has for a moment. Of these there is one
// for each reel, and for each number up to which something counts.
std::vector<std::shared_ptr<services::AudioTrack>> TracksOf(const Object& root) {
  constexpr int numbers = 12;
  std::vector<std::shared_ptr<services::AudioTrack>> tracks;
  if (auto* own = root.GetBelow<services::AudioSubManager>()) tracks = own->Container().audioClips;
  auto* view = root.GetBelow<slots::LineSlotView>();
  if (!view) return tracks;
  std::vector<std::string> moments = services::StarterMoments();
  // Moments found in both lists are kept once, so their tracks are not looked up again.
  for (const auto& [moment, clip] : view->Sounds().clips.Entries()) AddUnique(moments, moment);
  auto add = [&](const std::string& moment) {
    if (auto track = view->Sounds().Find(moment)) AddUnique(tracks, track);
  };
  for (const std::string& moment : moments) {
    add(moment);
    // Asks for the endings _0 to _11. Most moments needn't have them: add skips whatever isn't
    // found.
    for (int number = 0; number < numbers; ++number) add(services::RowOf(moment) + "_" + std::to_string(number));
  }
  return tracks;
}

}  // namespace

GameReskin::GameReskin(Object* root, Asset<slots::SlotGameConfig> slot, const std::string& base)
    : game(root), config(std::move(slot)), files(base) {
  // Kept as a copy, since SetAnimations clears the config's own. PutOn starts from it and the
  // destructor puts it back.
  if (auto* own = config->GetAnimationConfigByNameOrFirst({})) animations = *own;
  for (const slots::SlotIcon& icon : config->icons) {
    for (const std::string& picture : {icon.Icon, icon.BlurredIcon}) WantPicture("StaticSymbols", picture);
    WantAnimations(icon);
  }
  // Must come before WantSounds, which walks these tracks.
  tracks = TracksOf(*root);
  WantSounds();
}

GameReskin::~GameReskin() {
  // merge keeps entries that are there already, so the former names noted by PutOn for backgrounds
  // win over reversed ones.
  formerPictures.merge(Reverse(pictures));
  Rename(formerPictures, Reverse(sounds));
  if (animations) SetAnimations(*animations);
}

void GameReskin::SetAnimations(const slots::SlotAnimationConfig& all) {
  config->ClearAnimationConfig();
  config->AddAnimationConfig(std::make_shared<slots::SlotAnimationConfig>(all));
}

void GameReskin::Want(const std::vector<ReskinBackground>& all) {
  for (const ReskinBackground& one : all) {
    Object* object = game->Child(one.image);
    auto* image = object ? object->Get<Image>() : nullptr;
    if (!image || !image->GetPicture()) continue;  // this game has none
    // For now the loaded name is only noted; the image changes in PutOn. The Ref lets PutOn notice
    // if the image has gone by then.
    files.WantPicture("Backgrounds/" + one.file,
                      [this, image = Ref(image)](const std::string& name) { backgrounds.emplace_back(image, name); });
  }
}

void GameReskin::WantPicture(const std::string& folder, const std::string& name) {
  // A name is its own replacement at first, so a picture whose file never comes stays as it is.
  // The first folder asked counts, even if the name turns up again for another.
  if (name.empty() || !pictures.emplace(name, name).second) return;  // asked for already
  files.WantPicture(folder + "/" + LastPart(name),
                    [this, name](const std::string& loaded) { pictures[name] = loaded; });
}

// Frames that an animation shows twice, on its way there and back, are one file.
void GameReskin::WantAnimations(const slots::SlotIcon& icon) {
  if (!animations) return;
  // Sequences belong to an icon by Id, and their files lie in a folder named after its picture:
  // frame anim/wild_03 of symbols/wild is asked for as Animated/wild/wild_03.
  for (const auto& group : animations->animations)
    for (const auto& one : group.SpriteAnimations)
      if (one.Id == icon.Id && one.Sequence)
        for (const std::string& frame : one.Sequence->sprites) WantPicture("Animated/" + LastPart(icon.Icon), frame);
}

void GameReskin::WantSounds() {
  for (const auto& track : tracks) {
    std::vector<SoundClip> clips = track->clips;
    // Added to the copy, so that the main clip goes through the same loop and the track's own list
    // stays as it was.
    clips.push_back(track->clip);
    for (const SoundClip& clip : clips) {
      if (!clip || !sounds.emplace(clip.Name(), clip.Name()).second) continue;
      files.WantSound("Audio/" + LastPart(clip.Name()),
                      [this, name = clip.Name()](const std::string& loaded) { sounds[name] = loaded; });
    }
  }
}

int GameReskin::PutOn() {
  files.GiveUp();
  for (const auto& [image, picture] : backgrounds) {
    if (!image) continue;
    // Read before the next line overwrites it, and stored from new to old, the direction the
    // destructor needs.
    formerPictures[picture] = image->GetPicture()->Name();
    image->SetPictureName(picture);
  }
  // Has to follow the backgrounds. If it ran first, a background that shares its picture with an
  // icon would be noted under the replaced name, and the destructor's single pass would bring it
  // back only that far.
  Rename(pictures, sounds);
  if (animations) ReskinAnimations(*animations);
  return files.Count();
}

void GameReskin::ReskinAnimations(slots::SlotAnimationConfig all) {
  for (auto& group : all.animations)
    for (auto& animation : group.SpriteAnimations) {
      if (!animation.Sequence) continue;
      // The copied config still points to the same sequences as the kept one. Each is cloned
      // before its frames are renamed, or the originals would be lost to the destructor.
      animation.Sequence = std::make_shared<SpritesContainer>(*animation.Sequence);
      for (std::string& frame : animation.Sequence->sprites) Change(frame, pictures);
    }
  SetAnimations(all);
}

void GameReskin::Rename(const Names& pictureNames, const Names& soundNames) {
  for (slots::SlotIcon& icon : config->icons) {
    Change(icon.Icon, pictureNames);
    Change(icon.BlurredIcon, pictureNames);
  }
  for (const auto& track : tracks) {
    auto change = [&](SoundClip& clip) {
      if (auto found = soundNames.find(clip.Name()); found != soundNames.end()) clip = SoundClip(found->second);
    };
    change(track->clip);
    for (SoundClip& clip : track->clips) change(clip);
  }
  // Icons and tracks are renamed even when the game's object has gone; just the images need it.
  if (!game) return;
  // Hidden images count too, or they would show the old picture once switched on.
  for (Image* image : game->GetAllBelow<Image>(Inactive::Include)) {
    auto found = image->GetPicture() ? pictureNames.find(image->GetPicture()->Name()) : pictureNames.end();
    // A name that maps to itself got no file, so its image isn't set again.
    if (found != pictureNames.end() && found->first != found->second) image->SetPictureName(found->second);
  }
}

}  // namespace features::developer
