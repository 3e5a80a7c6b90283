#pragma once
#include <string>

#include "engine/ui/Image.h"
#include "engine/video/VideoPlayer.h"

struct mpv_handle;
struct mpv_render_context;

namespace engine {

// Plays films into the image on its object. Data: "picture" [width, height], the size in pixels at which it draws them.
class MpvVideoPlayer : public VideoPlayer {
 public:
  ~MpvVideoPlayer() override;
  void OnFrame() override;
  void OnDestroy() override { Clear(); }

  void Prepare(const std::string& url) override;  // https, or a server on this machine
  void Clear() override;
  void Play() override;
  void Pause() override;
  void Stop() override;
  bool IsPlaying() const override { return playing; }
  double Length() const override { return Number("duration"); }
  double Time() const override { return Number("time-pos"); }
  void Seek(double seconds) override;
  void SetMuted(bool muted) override;

 private:
  void OnPaused(bool pause);
  void TakeEvents();
  void DrawFrame();
  void SetFlag(const char* name, bool on);
  double Number(const char* name) const;

  Vec2 size = field("picture", Vec2{640, 360});
  mpv_handle* film = nullptr;
  mpv_render_context* drawing = nullptr;
  bool playing = false, atEnd = false;
};

}  // namespace engine
