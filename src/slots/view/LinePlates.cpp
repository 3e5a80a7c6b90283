#include "slots/view/LinePlates.h"

#include "engine/device/Display.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIExtensions.h"
#include "play/panel/BetView.h"
#include "slots/game/SlotGame.h"
#include "slots/reels/PortraitReels.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

const Component::Known<LinePlates> plates;
const Component::Known<LineChooser> chooser;

Image* LampOf(Object* plate) { return plate->NeedChild("Lamp")->Get<Image>(); }

void Label(Object* plate, int number, const SlotLine& line) {
  const Color lamp = line.Renderer()->GetColor();
  // The eye sees green as the brightest. White letters are read on what gives less than a fifth of white's light.
  const bool isDark = 0.21f * lamp.r * lamp.r + 0.72f * lamp.g * lamp.g + 0.07f * lamp.b * lamp.b < 0.2f;
  auto* text = plate->NeedChild("Text")->Need<Text>();
  text->SetText(std::to_string(number + 1));
  text->SetColor(Color::Parse(isDark ? "#FFFFFF" : "#1B0B36"));
  LampOf(plate)->SetColor(lamp);
}

}  // namespace

// ---- a plate for each line

// Plates of lines that start in the same row are placed above each other, around the middle of the row. In the lower
// half of the reels their order is reversed, so that a line from top to bottom ends between the plates there.
void LinePlates::OnStart() {
  std::map<float, int> inRow, placed;
  for (int i = 0; SlotLine* line = lines->GetLine(i); ++i) {
    all.push_back({.line = line, .points = line->GetPoints(), .first = Make(i), .last = Make(i)});
    ++inRow[all.back().points.front().y];
  }
  for (Line& line : all) {
    float row = line.points.front().y;
    float offset = apart * (static_cast<float>(placed[row]++) - static_cast<float>(inRow[row] - 1) / 2);
    line.height = row < 0 ? row - offset : row + offset;
  }
  Display::Shared().Changed.Subscribe(this, &LinePlates::Arrange);
  if (auto* reels = GetInParents<PortraitReels>()) reels->Stretched.Subscribe(this, &LinePlates::Stretch);
  Arrange();
}

Object* LinePlates::Make(int line) {
  Object* made = plate.Build(Host());
  Label(made, line, *lines->GetLine(line));
  made->Need<Button>()->Clicked.Subscribe(this, [this, line] { lines->OnClick(line); });
  return made;
}

void LinePlates::OnFrame() {
  for (Line& one : all) {
    if (one.isLit == one.line->IsVisible()) continue;
    one.isLit = !one.isLit;
    for (Object* plate : {one.first.Get(), one.last.Get()}) LampOf(plate)->SetEffect(one.isLit ? light : Effect{});
  }
}

void LinePlates::Arrange() {
  bool isPortrait = Display::Shared().IsPortrait();
  for (size_t i = 0; i < all.size(); ++i) {
    const Line& line = all[i];
    std::vector<Vec2> points = line.points;
    if (!isPortrait) ApplyPlateEndpoints(points, {points.front().x, line.height});
    float inRow = static_cast<float>(i) - static_cast<float>(all.size() - 1) / 2;
    line.first->SetPosition(isPortrait ? Vec2{inRow * rowApart, rowHeight} : points.front());
    line.first->SetScale(isPortrait ? rowScale : 1);
    line.last->SetPosition(points.back());
    line.last->SetActive(!isPortrait);
    line.line->SetPoints(std::move(points));
  }
}

// Moves the plates when `PortraitReels` has stretched the reels.
void LinePlates::Stretch(float times) {
  rowHeight *= times;
  for (Line& line : all) {
    line.height *= times;
    for (Vec2& point : line.points) point.y *= times;
  }
  Arrange();
}

void LinePlates::ShowFirst(bool on) {
  for (const Line& line : all) line.first->SetActive(on);
}

void ApplyPlateEndpoints(std::vector<Vec2>& points, Vec2 plate) {
  size_t last = points.size() - 1;
  float endY = std::abs(points[last].y - plate.y) <= std::abs(points[last].y + plate.y) ? plate.y : -plate.y;
  float secondX = points[1].x;
  points[0] = plate;
  if (points.size() > 2) {
    points[1].y = plate.y;
    points[last - 1] = {-secondX, endY};
  }
  points[last] = {-plate.x, endY};
}

// ---- one plate for all lines

void LineChooser::OnStart() {
  before->Clicked.Subscribe(this, [this] { Choose(-1); });
  after->Clicked.Subscribe(this, [this] { Choose(1); });
  plate->Clicked.Subscribe(this, [this] { Choose(0); });
  while (lines->GetLine(count)) ++count;
  Choose(0, false);
}

// It may have made way for words, and comes back before the round is over.
void LineChooser::OnEnable() {
  const auto* game = GetInParents<SlotGame>();
  if (!game || !game->IsBusy()) return;
  isShown = false;
  SetActiveWithInteractable(Need<CanvasGroup>(), false);
}

// The chooser is hidden while a round is played: its line could be taken for one that has won. Upright the panel tells
// of automatic spins where it stands.
void LineChooser::OnFrame() {
  const play::BetView* panel = Ref(GetInParents<SlotView>())->Panel();
  const bool rests = !Ref(GetInParents<SlotGame>())->IsBusy() && !(panel && panel->IsTellingOfAutomaticSpins());
  if (std::exchange(isShown, rests) == rests) return;
  auto* group = Need<CanvasGroup>();
  group->SetInteractable(rests);
  group->SetBlocksRaycasts(rests);
  FadeAnew(group, rests ? 1 : 0, 0.2f);
}

void LineChooser::Choose(int by, bool shows) {
  if (shows && !lines->IsSpinning) lines->HideLineImmediately(chosen);
  chosen = (chosen + by + count) % count;
  Label(plate->Host(), chosen, *lines->GetLine(chosen));
  if (shows) lines->OnClick(chosen);
}

}  // namespace slots
