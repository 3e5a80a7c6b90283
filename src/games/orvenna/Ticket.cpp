#include "engine/ui/Stage.h"
#include "engine/ui/Touch.h"
#include "games/orvenna/Orvenna.h"
#include "services/text/NumberFormatHelper.h"

namespace games::orvenna {
namespace {

const Component::Known<ScratchCard> card;
const Component::Known<ScratchCardManager> manager;
const Component::Known<TicketController> ticket;

float Distance(Vec2 point, Vec2 from, Vec2 to) {
  Vec2 way = to - from;
  float length = way.x * way.x + way.y * way.y;
  float part = length > 0 ? Clamp01(((point.x - from.x) * way.x + (point.y - from.y) * way.y) / length) : 0;
  return (point - Lerp(from, to, part)).Length();
}

}  // namespace

// ---- the silver

void ScratchCard::ResetCard() {
  strokes.clear();
  isWhole = true;
  Redraw();
}

void ScratchCard::Scratch(Vec2 from, Vec2 to) {
  strokes.emplace_back(from, to);
  Redraw();
}

void ScratchCard::Paint(Painter& painter, Area area) {
  if (isWhole && strokes.empty()) return Image::Paint(painter, area);
  if (!mask) mask = std::make_shared<Target>(static_cast<int>(area.size.x), static_cast<int>(area.size.y), 1);
  if (!strokes.empty()) {
    painter.Begin(*mask, std::exchange(isWhole, false) ? std::optional(Color{0, 0, 0, 0}) : std::nullopt);
    painter.matrix = Matrix::Scale(mask->Size() / area.size) * Matrix::Move(-area.min);
    for (auto [from, to] : std::exchange(strokes, {})) Erase(painter, from, to);
    painter.End();
  }
  painter.PushMask(mask->AsPicture(), area, true);
  Image::Paint(painter, area);
  painter.PopMask();
}

// A picture is stamped so densely that it leaves no gaps.
void ScratchCard::Erase(Painter& painter, Vec2 from, Vec2 to) const {
  if (!eraser) {
    std::array<LinePoint, 2> line{LinePoint{from, {}}, LinePoint{to + Vec2{0.1f, 0}, {}}};
    return painter.DrawLine(line, {.width = brush});
  }
  const int steps = 1 + static_cast<int>((to - from).Length() / (brush / 4));
  const Vec2 size{brush, brush};
  for (int i = 0; i <= steps; ++i)
    painter.Draw(eraser, {Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps)) - size / 2, size});
}

void ScratchCardManager::LetStart() {
  if (!surface.empty()) card->SetPictureName(surface);
  if (!eraseTexture.empty()) SetEraseTexture(eraseTexture);
}

// ---- the ticket

void TicketController::Initialize(Decimal value, bool isFast, Decimal bet) {
  amount = value;
  amountText->SetText(services::NumberFormatHelper::Instance().GetCurrencyFormat(amount));
  if (picture) {
    auto one = std::ranges::find_if(cards, [&](const BovarelCard& card) { return card.Multiplier * bet == amount; });
    picture->Host()->SetActive(one != cards.end());
    if (one != cards.end()) picture->SetPictureName(one->Sprite);
    if (one != cards.end()) wonPicture->SetPictureName(one->WinSprite);
    wonPicture->Host()->SetActive(one != cards.end());
  }
  glint->SetActive(!isFast);
}

void TicketController::EraseTopLayer() {
  TweenValue(topLayer, 0, 1, 1,
             [this](float gone) { topLayer->SetEffect(Effect::Dissolve(gone, Color::Parse("#FFF3C4"))); });
  isPlaying = true;
}

void TicketController::EraseMiddleLayer() {
  if (!std::exchange(isPlaying, false)) return;
  TweenValue(scratchCard, 0, 1, 1.25f,
             [this](float gone) { scratchCard->SetEffect(Effect::Dissolve(gone, Color::Parse("#FFFFFF"))); });
  glint->SetActive(false);
}

void TicketController::ResetTicket() {
  StopRoutines();
  KillTweens(topLayer);
  KillTweens(scratchCard);
  isPlaying = false;
  touched.clear();
  finger.reset();
  topLayer->SetEffect({});
  scratchCard->SetEffect({});
  scratchCard->ResetCard();
  crumbs->Clear();
  glint->SetActive(false);
  ChangeState(TicketState::None);
}

void TicketController::ChangeState(TicketState state) {
  for (const char* id : {"pair", "win", "anticipation"}) motion->Rewind(id);
  amountText->SetColor(state == TicketState::FirstPair    ? firstPair
                       : state == TicketState::SecondPair ? secondPair
                       : state == TicketState::Win        ? win
                                                          : standard);
  bottomLayer->SetPictureName(state == TicketState::Win ? winPicture : normalPicture);
  winBackground->SetActive(state == TicketState::Win);
  if (wonPicture) FadeAnew(wonPicture, state == TicketState::Win ? 1 : 0, state == TicketState::Win ? 0.5f : 0);
  if (state == TicketState::Win) {
    winFx->Play();
    motion->Play("win");
  } else {
    winFx->Clear();
    if (state != TicketState::None) motion->Play("pair");
  }
}

void TicketController::StopShiny() { glint->SetActive(false); }

// A quick finger is in another place each frame: it has been everywhere between. It may have let go by now.
void TicketController::OnFrame() {
  Touch& touch = Touch::Current();
  if (!isPlaying || !(touch.IsPressed() || touch.WasReleased())) return finger.reset();
  const Graphic* reached = Stage::Current().At(touch.Place());  // a popup may lie above
  if (touch.WasPressed()) finger = Host()->ToLocal(touch.PressPlace());
  Vec2 now = Host()->ToLocal(touch.Place()), before = finger.value_or(now);
  finger = now;
  if (!reached || !Host()->Parent() || !reached->Host()->IsBelow(Host()->Parent())) return finger.reset();
  Area area = Host()->LocalArea();
  if (!area.Contains(now) && !area.Contains(before)) return;
  const bool isLost = touch.Place() == touch.PressPlace();  // as the window was
  if ((now == before || isLost) && !touch.WasPressed()) return;
  Scratch(before, now);
}

void TicketController::Scratch(Vec2 from, Vec2 to) {
  Area area = Host()->LocalArea();
  scratchCard->Scratch(from, to);
  crumbs->Host()->SetPosition(to - area.Center());
  crumbs->Play();
  Scratched.Raise();
  Vec2 step = area.size / (spots + Vec2{1, 1});
  for (int spot = 0; spot < static_cast<int>(spots.x * spots.y); ++spot) {
    Vec2 place = area.min + step * Vec2{static_cast<float>(spot % static_cast<int>(spots.x) + 1),
                                        static_cast<float>(spot / static_cast<int>(spots.x) + 1)};
    if (Distance(place, from, to) < std::min(step.x, step.y) * 0.8f) touched.insert(spot);
  }
  if (touched.size() == static_cast<size_t>(spots.x * spots.y)) Click.Raise(this);
}

}  // namespace games::orvenna
