#include "engine/data/Localization.h"
#include "engine/draw/Target.h"
#include "games/zandorin/Zandorin.h"
#include "services/text/NumberFormatHelper.h"

namespace games::zandorin {
namespace {
const Component::Known<ZandorinMagicBallGameController> magicBall;
const Component::Known<ZandorinBallGameController> ball;
const Component::Known<TextBend> bend;
const Component::Known<PixelStripParticles> pixels;
constexpr const char* answers[] = {"Zandorin_Ball_Yes", "Zandorin_Ball_No", "Zandorin_Ball_Maybe"};
}  // namespace

// ---- the magic ball

void ZandorinMagicBallGameController::Init() {
  StopRoutines();
  particles->Clear();
  predictionText.clear();
  prizeText->SetText("");
  predictionField->SetText("");
}

Routine ZandorinMagicBallGameController::StartGame(Decimal prize) {
  predictionText.clear();
  return ShowAnimation(prize);
}

Routine ZandorinMagicBallGameController::ShowAnimation(Decimal prize) {
  bool isWin = prize > 0;
  motion->Play("hide");
  particles->Play();
  PlaySound("Magic_Ball_Show");
  co_await Seconds(hideDuration);
  prizeText->SetText(isWin ? services::AmountText(prize) : "");
  predictionField->SetText(isWin ? "" : GetRandomPrediction());
  motion->Play("show");
  co_await Seconds(showAnimDuration);
  Revealed.Raise();
  PlaySound(isWin ? "Magic_Ball_Win" : "Magic_Ball_Lose");
  co_await Seconds(0.5);
  particles->Stop();
  FinishCurrentGame.Raise();
}

// ---- the ball that answers

void ZandorinBallGameController::Init() {
  StopRoutines();
  particles->StopEffect();
  texts->SetAlpha(0);
}

Routine ZandorinBallGameController::StartGame(Decimal prize) { return ShowAnimation(prize); }

Routine ZandorinBallGameController::ShowAnimation(Decimal prize) {
  if (texts->GetAlpha() > 0) {
    FadeTo(texts, 0, hideDuration);
    co_await Seconds(hideDuration);
  }
  bool isWin = prize > 0;
  prizeText->SetText(isWin ? services::AmountText(prize) : "");
  answerText->SetText(isWin ? "" : Term(answers[Random::Shared().Next(3)]));
  if (isWin) particles->PlayEffect();
  motion->Play("move");
  PlaySound("Ball_Move");
  co_await Seconds(animDuration * 0.5f);
  FadeTo(texts, 1, 0.4f);
  Revealed.Raise();
  PlaySound(isWin ? "Ball_Win" : "Ball_Lose");
  co_await Seconds(animDuration * 0.5f);
  FinishCurrentGame.Raise();
}

// ---- what they are made of

// The text is drawn flat once, then stands in strips that follow the cylinder.
void TextBend::Paint(Painter& painter, Area area) {
  if (GetText().empty()) return;
  if (!drawn)
    drawn = std::make_shared<Target>(static_cast<int>(area.size.x * 2), static_cast<int>(area.size.y * 2), 0.5f);
  painter.Begin(*drawn);
  painter.matrix = Matrix::Scale(drawn->Size() / area.size) * Matrix::Move(-area.min);
  Text::Paint(painter, area);
  painter.End();

  std::vector<MeshPoint> points;
  std::vector<uint16_t> triangles;
  float middle = area.Center().x;
  for (int i = 0; i <= segments; ++i) {
    float part = static_cast<float>(i) / static_cast<float>(segments), x = area.min.x + area.size.x * part,
          u = (x - middle) / radius;
    float bent = Lerp(x, middle + radius * std::sin(u), bendAmount), stretch = 1 + verticalDistortion * u * u;
    for (float up : {0.0f, 1.0f})
      points.push_back({{bent, area.Center().y + (up - 0.5f) * area.size.y * stretch}, {part, up}, PaintColor()});
    if (i == segments) break;
    auto at = static_cast<uint16_t>(2 * i);
    for (int corner : {0, 1, 2, 1, 3, 2}) triangles.push_back(static_cast<uint16_t>(at + corner));
  }
  painter.DrawMesh(drawn->AsPicture(), points, triangles);
}

void PixelStripParticles::PlayEffect() {
  StopEffect();
  particles->Play();
  CoRows();
}

void PixelStripParticles::StopEffect() {
  StopRoutines();
  particles->Clear();
}

Routine PixelStripParticles::CoRows() {
  for (int row = 0; row < height; ++row) {
    for (int column = 0; column < width; ++column)
      particles->Flying().push_back({.place = Vec2{static_cast<float>(column) - static_cast<float>(width - 1) / 2,
                                                   static_cast<float>(row) - static_cast<float>(height - 1) / 2} *
                                              pixelSize,
                                     .life = lifetime,
                                     .size = pixelSize});
    if (rowDelay > 0) co_await Seconds(rowDelay);
  }
}

}  // namespace games::zandorin
