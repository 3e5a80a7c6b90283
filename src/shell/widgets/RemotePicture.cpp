/*
 * Shows a downloaded picture in the Image and falls back to `own`, the picture from the template
 * or the theme. Show puts `own` back, loads, and hands the result to Settle, which fades it in.
 * Before OnCreate, Show just stores the address, and OnCreate loads it once `own` is known.
 */
#include "shell/widgets/RemotePicture.h"

#include "services/images/ImageLoader.h"
#include "services/theme/ColorThemeManager.h"

namespace shell {
namespace {
const Component::Known<RemotePicture> known;
constexpr float fadeTime = 0.2f;
}  // namespace

void RemotePicture::OnCreate() {
  if (Image* image = Picture()) {
    own = image->GetPicture();
    ownAlpha = image->GetAlpha();
  }
  if (auto* themes = FindController<services::ColorThemeManager>())
    themes->ColorThemeChange.Subscribe(this, &RemotePicture::OnTheme);
  OnTheme();
  isCreated = true;
  if (waiting) waiting->SetActive(false);
  // Emptied first, or Show would take the address for the one it already has and return.
  if (!url.empty()) Show(std::exchange(url, ""));
}

void RemotePicture::OnTheme() {
  const core::ThemeLook* theme = look.empty() ? nullptr : services::ColorThemeManager::Current().GetLook(look);
  Image* image = Picture();
  if (!theme || !image) return;
  PicturePtr fresh = engine::Picture::Find(theme->picture);
  // A loaded picture stays; just the old `own` is exchanged.
  if (image->GetPicture() == std::exchange(own, fresh)) image->SetPicture(fresh);
}

void RemotePicture::Show(const std::string& wanted, std::function<void(bool came)> done) {
  if (!isCreated) return void(url = wanted);
  // The same address loads again after a failure, or if someone waits for `done`.
  if (!std::exchange(hasFailed, false) && wanted == url && !done) return;
  url = wanted;
  // Brings the image to ownAlpha; otherwise `own` could stay half transparent.
  fade.Complete();
  if (Image* image = Picture()) image->SetPicture(own);
  if (waiting) waiting->SetActive(!url.empty());
  if (url.empty()) return;
  ImageLoader::Load(this, url, [this, wanted, done = std::move(done)](PicturePtr picture) {
    if (wanted != url) return;  // a row that shows something else by now
    hasFailed = !picture;
    Settle(picture);
    if (done) done(picture != nullptr);
  });
}

void RemotePicture::Settle(PicturePtr picture) {
  if (waiting) waiting->SetActive(false);
  Image* image = Picture();
  if (!image) return;
  if (picture) {
    image->SetPicture(std::move(picture));
    image->SetAlpha(0);
    fade = FadeTo(image, ownAlpha, fadeTime);
  } else if (!failed.empty()) {
    image->SetPictureName(failed);
  }
}

void RemotePicture::SetOwn(const std::string& picture) {
  PicturePtr before = std::exchange(own, Picture::Find(picture));
  if (Image* image = Picture(); image && image->GetPicture() == before) image->SetPicture(own);
}

void RemotePicture::SetGrey(bool on) {
  if (Image* image = Picture()) image->SetEffect(on ? Effect::Grey() : Effect{});
}

}  // namespace shell
