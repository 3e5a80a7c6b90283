/*
 * Plays one timed sequence for a found piece. Show resets everything through Hide and starts the
 * motion, whose end calls Hide again and then the caller's callback. With the default times that's
 * 0.4 + 1.4 + 0.7 = 2.5 seconds.
 */
#include "features/albums/GetPuzzlePopup.h"

#include "engine/ui/UIExtensions.h"

namespace features::albums {
namespace {
const Component::Known<GetPuzzlePopup> known;
}

void GetPuzzlePopup::OnCreate() {
  group = Get<CanvasGroup>();
  // Must be read before Hide, which puts the piece back at this position.
  home = piece->Rect().position;
  Hide();
}

void GetPuzzlePopup::Show(const Object* album, std::function<void()> done) {
  Hide();
  engine::SetActive(group.Get(), true);
  particles->Play();
  popup->SetScale(0);
  piece->SetScale(0);
  motion = Sequence(this);
  motion.Append(ScaleTo(popup, 1, appearanceTime).SetEase(Ease::OutBack));
  motion.Join(ScaleTo(piece, 1.3f, appearanceTime).SetEase(Ease::OutBack));
  motion.AppendInterval(disappearanceDelay);
  motion.Append(ScaleTo(popup, 0, appearanceTime).SetEase(Ease::InBack));
  motion.Join(
      MoveWorldTo(piece, album ? album->WorldCenter() : piece->WorldCenter(), moveDuration).SetEase(Ease::InOutCubic));
  motion.Join(ScaleTo(piece, 0.4f, moveDuration));
  motion.OnComplete([this, done = std::move(done)] {
    // Hide comes first, so that a callback that shows the next piece isn't undone by it.
    Hide();
    done();
  });
}

void GetPuzzlePopup::Hide() {
  motion.Kill();
  particles->Clear();
  piece->SetPosition(home);
  engine::SetActive(group.Get(), false);
}

}  // namespace features::albums
