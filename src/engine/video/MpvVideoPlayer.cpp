/*
 * Plays a film with libmpv, which renders in software into a bitmap that becomes the picture of
 * the image on the same object. Prepare creates the player and starts loading; from then on each
 * OnFrame first takes the waiting events, which move `state` and `atEnd`, and then draws if a new
 * picture is due. Commands and flags are sent asynchronously, so the frame doesn't wait for them.
 * Clear hands both handles to a thread of their own, after which the component can prepare another
 * film.
 */
#include "engine/video/MpvVideoPlayer.h"

#include <mpv/client.h>
#include <mpv/render.h>

#include <cstdlib>
#include <thread>

#include "engine/device/AppLifecycle.h"

namespace engine {
namespace {

const Component::Known<MpvVideoPlayer> known;

bool IsAllowed(const std::string& url) {
  return url.starts_with("https://") || url.starts_with("http://127.0.0.1:") || url.starts_with("http://localhost:");
}

}  // namespace

MpvVideoPlayer::~MpvVideoPlayer() { Clear(); }

void MpvVideoPlayer::Prepare(const std::string& url) {
  Clear();
  state = State::Preparing;
  AppLifecycle::Shared().Paused.Subscribe(this, &MpvVideoPlayer::OnPaused);
  // A refused address or a player that can't be created takes the base class's road: Preparing
  // now, Failed on the next frame.
  if (!IsAllowed(url) || !(film = mpv_create())) return VideoPlayer::Prepare(url);
  const char* sound = std::getenv("ALSOFT_DRIVERS");
  // Options must be set before mpv_initialize to shape how it starts. "pause" keeps a loaded film
  // still until Play, and "keep-open" holds the last picture at the end instead of unloading the
  // film, so that "eof-reached" can report it and Play can rewind. An empty value is skipped
  // below, which leaves the choice of sound output to mpv.
  std::pair<const char*, const char*> const options[] = {
      {"vo", "libmpv"},
      {"config", "no"},
      {"terminal", "no"},
      {"ytdl", "no"},
      {"hwdec", "no"},
      {"load-scripts", "no"},
      {"tls-verify", "yes"},
      {"keep-open", "yes"},
      {"pause", "yes"},
      {"osc", "no"},
      {"input-default-bindings", "no"},
      {"access-references", "no"},
      {"video-timing-offset", "0"},
      {"ao", sound && std::string_view(sound) == "null" ? "null" : ""}};
  for (const auto& [name, value] : options)
    if (*value) mpv_set_option_string(film, name, value);
  mpv_render_param made[] = {{MPV_RENDER_PARAM_API_TYPE, const_cast<char*>(MPV_RENDER_API_TYPE_SW)}, {}};
  // The render context has to exist before the film loads, since "libmpv" as video output draws
  // only through it.
  if (mpv_initialize(film) < 0 || mpv_render_context_create(&drawing, film, made) < 0) {
    Clear();
    return VideoPlayer::Prepare(url);  // fails on the next frame
  }
  mpv_observe_property(film, 0, "eof-reached", MPV_FORMAT_FLAG);
  const char* load[] = {"loadfile", url.c_str(), nullptr};
  mpv_command_async(film, 0, load);
}

void MpvVideoPlayer::Clear() {
  // Muted first, because the film may live on for a while in the thread below.
  SetFlag("mute", true);
  // It ends only once its server has answered, or for some seconds hasn't.
  if (film)
    std::thread([drawing = drawing, film = film] {
      // The render context must be freed before its player is destroyed. The thread holds copies
      // of both handles and never touches the component, which may be gone by then.
      if (drawing) mpv_render_context_free(drawing);
      mpv_terminate_destroy(film);
    }).detach();
  drawing = nullptr;
  film = nullptr;
  playing = false;
  VideoPlayer::Clear();
}

void MpvVideoPlayer::OnFrame() {
  TakeEvents();
  if (drawing && (mpv_render_context_update(drawing) & MPV_RENDER_UPDATE_FRAME)) DrawFrame();
}

void MpvVideoPlayer::TakeEvents() {
  // Drains the queue without waiting. `film` is tested on each round because a listener of Ended
  // may call Clear or Prepare.
  while (film) {
    const mpv_event* event = mpv_wait_event(film, 0);
    if (event->event_id == MPV_EVENT_NONE) return;
    if (event->event_id == MPV_EVENT_FILE_LOADED) state = State::Ready;
    else if (event->event_id == MPV_EVENT_END_FILE &&
             static_cast<mpv_event_end_file*>(event->data)->reason == MPV_END_FILE_REASON_ERROR)
      state = State::Failed;
    else if (event->event_id == MPV_EVENT_PROPERTY_CHANGE) {
      auto* property = static_cast<mpv_event_property*>(event->data);
      // A property without a value at the moment comes with another format and has no flag to
      // read.
      if (property->format != MPV_FORMAT_FLAG) continue;
      atEnd = *static_cast<int*>(property->data);
      // `playing` is false before the listeners hear of it, so Ended comes once per playing, and a
      // listener may call Play again.
      if (atEnd && std::exchange(playing, false)) Ended.Raise();
    }
  }
}

void MpvVideoPlayer::DrawFrame() {
  auto* image = Get<Image>();
  Bitmap frame(static_cast<int>(size.x), static_cast<int>(size.y));
  int extent[] = {frame.width, frame.height};
  // Four bytes per pixel: a width of 640 makes rows of 2560 bytes.
  size_t stride = static_cast<size_t>(frame.width) * 4;
  int waits = 0;  // for the picture's time: the client's own frames go on
  mpv_render_param wanted[] = {{MPV_RENDER_PARAM_SW_SIZE, extent},
                               {MPV_RENDER_PARAM_SW_FORMAT, const_cast<char*>("rgb0")},
                               {MPV_RENDER_PARAM_SW_STRIDE, &stride},
                               {MPV_RENDER_PARAM_SW_POINTER, frame.pixels.data()},
                               {MPV_RENDER_PARAM_BLOCK_FOR_TARGET_TIME, &waits},
                               {}};
  if (mpv_render_context_render(drawing, wanted) < 0 || !image) return;
  // The fourth byte of "rgb0" is padding, not opacity; without this the picture could be
  // transparent.
  for (size_t alpha = 3; alpha < frame.pixels.size(); alpha += 4) frame.pixels[alpha] = 255;
  image->SetPicture(Picture::FromBitmap("film", std::move(frame)));
}

void MpvVideoPlayer::Play() {
  if (!film) return;
  // Reset here without waiting for mpv's own report, so a second Play doesn't rewind again.
  if (std::exchange(atEnd, false)) Seek(0);
  playing = true;
  SetFlag("pause", false);
}

void MpvVideoPlayer::Pause() {
  playing = false;
  SetFlag("pause", true);
}

// No frames run in the background, and nothing else would stop it.
void MpvVideoPlayer::OnPaused(bool pause) {
  // `playing` stays as it was, so the film goes on when the app returns, while one halted by Pause
  // stays halted.
  if (playing) SetFlag("pause", pause);
}

void MpvVideoPlayer::Stop() {
  Pause();
  Seek(0);
}

// Counts from the film's beginning; 12.5 is sent as "12.500000".
void MpvVideoPlayer::Seek(double seconds) {
  if (!film) return;
  std::string place = std::to_string(seconds);
  const char* seek[] = {"seek", place.c_str(), "absolute", nullptr};
  mpv_command_async(film, 0, seek);
}

void MpvVideoPlayer::SetMuted(bool muted) { SetFlag("mute", muted); }

void MpvVideoPlayer::SetFlag(const char* name, bool on) {
  // mpv reads a flag as an int, so a bool's address wouldn't do. It copies the value before the
  // call returns.
  int value = on;
  if (film) mpv_set_property_async(film, 0, name, MPV_FORMAT_FLAG, &value);
}

// Stays 0 without a film, or while mpv doesn't know the value yet.
double MpvVideoPlayer::Number(const char* name) const {
  double value = 0;
  if (film) mpv_get_property(film, name, MPV_FORMAT_DOUBLE, &value);
  return value;
}

}  // namespace engine
