#include "engine/base/Random.h"
#include "games/norvelline/Norvelline.h"
#include "slots/kit/cells/Flight.h"

namespace games::norvelline {
namespace {

const Component::Known<NorvellineFrame> frame;
const Component::Known<NorvellineHook> hook;
const Component::Known<NorvellineFrames> frames;
using enum SlotWinLineAnimationType;

constexpr int firstChest = 15;  // its number in game.json
constexpr int dear = 2;         // chests from this grade on are opened one by one

float Arc() { return Random::Shared().Range(150.0f, 200.0f) * (Random::Shared().Chance(0.5) ? 1.0f : -1.0f); }

}  // namespace

// ---- one frame

bool NorvellineFrame::Show(int newGrade, bool isNew) {
  if (grade == newGrade) return false;
  grade = newGrade;
  picture->SetPictureName(PictureOf("frame"));
  if (isNew) Flash();
  return true;
}

void NorvellineFrame::Flash() {
  motion->Play("change");
  burst->Play();
}

void NorvellineFrame::BecomeChest() {
  isChest = true;
  picture->SetPictureName(PictureOf("chest"));
  motion->Play("change");
  Surround(opening);
}

void NorvellineFrame::Surround(const std::vector<Template>& byGrade) {
  if (sparks) sparks->Destroy();
  if (grade >= 0 && grade < std::ssize(byGrade)) sparks = byGrade[static_cast<size_t>(grade)].Build(Host());
}

void NorvellineFrame::Shake(float seconds, Decimal bet) {
  Surround(waiting);
  motion->Play("shake");
  if (grade >= dear) CoGuess(seconds, bet);
}

// Shows possible prizes, fast at first and then more slowly.
Routine NorvellineFrame::CoGuess(float seconds, Decimal bet) {
  int count = std::max(2, static_cast<int>(std::lround(seconds * changes)));
  std::string guess;
  for (int i = 0; i < count; ++i) {
    std::string next = guess;
    for (int tries = 0; tries < 8 && next == guess; ++tries) next = game->prizes.Draw(firstChest + grade, bet);
    if (next.empty()) co_return;
    Write(guess = next, bet);
    co_await Seconds(seconds * static_cast<float>(2 * i + 1) / static_cast<float>(count * count));
  }
}

void NorvellineFrame::Open(const std::string& prize, Decimal bet) {
  StopRoutines();
  motion->Rewind("shake");
  picture->SetPictureName(PictureOf("open"));
  motion->Play("open");
  Surround(opening);
  Write(prize, bet);
  if (label) label->Beat(true);
}

void NorvellineFrame::Write(const std::string& prize, Decimal bet) {
  PrizeLook look = game->prizes.LookOf(prize, bet);
  if (!label) label = Template(look.label).Build<PrizeLabel>(place);
  if (label) label->Show(look);
}

// ---- a hook

void NorvellineHook::Reach(Vec2 symbol, float seconds) {
  Reset();
  MoveXTo(claw, Host()->ToLocal(symbol).x + grip, seconds).SetEase(Ease::OutQuad);
}

void NorvellineHook::Grab() {
  jaws->SetPictureName("games/norvelline/hook_shut");
  PunchScale(jaws->Host(), {0.15f, 0.15f}, 0.2f, 1);
}

void NorvellineHook::Pull(float seconds) {
  blade->SetActive(true);
  splinters->Play();
  RotateTo(blade, -360 * std::ceil(seconds), seconds).SetEase(Ease::OutQuad);
  MoveXTo(claw, home, seconds).SetEase(Ease::OutQuad).OnComplete([this] { Reset(); });
}

void NorvellineHook::Reset() {
  KillTweens(claw);
  KillTweens(blade);
  claw->SetPosition({home, 0});
  blade->SetActive(false);
  blade->SetRotation(0);
  jaws->SetPictureName("games/norvelline/hook_open");
  splinters->Stop();
}

// ---- frames

Decimal NorvellineFrames::WinAmount(const LineOutput& result) const {
  return !View()->IsFreeSpins() || result.FsLeft > 0 ? 0 : WinTracker::theRest;
}

NorvellineFrame* NorvellineFrames::FrameAt(int cell) {
  One* one = At(PlaceOf(cell));
  return one && one->object ? one->object->Get<NorvellineFrame>() : nullptr;
}

NorvellineFrame* NorvellineFrames::Frame(int cell, int grade, bool isNew) {
  Object* object = grade < 0 ? nullptr : Put(PlaceOf(cell), -1, isNew);
  auto* one = object ? object->Get<NorvellineFrame>() : nullptr;
  return one && one->Show(grade, isNew) ? one : nullptr;
}

void NorvellineFrames::Measure() {
  places.clear();
  for (int cell = 0; cell < cells; ++cell)
    places.push_back(View()->ReelsSpinner()->ReelAt(cell % width)->GetTwinSymbol(cell / width)->Host()->WorldCenter());
}

void NorvellineFrames::Lay(const Result& result, size_t board, bool isNew) {
  int best = -1;
  for (int cell = 0; cell < cells; ++cell)
    if (NorvellineFrame* laid = Frame(cell, result.GradeOn(board, cell), isNew)) best = std::max(best, laid->Grade());
  if (best >= 0 && isNew) View()->PlaySound("frame_{1}", true, best);
}

void NorvellineFrames::Restore(const Result& result) {
  if (!result.Frames.empty()) Lay(result, result.Frames.size() - 1, false);
}

void NorvellineFrames::Send(const std::string& trail, Vec2 from, Vec2 to, float seconds, float arc) {
  auto own = trails.find(trail);
  if (own != trails.end()) Fly(own->second, trailParent, from, to, seconds, arc);
}

// The first board shows at once. In each later one frames have spread to other cells.
Routine NorvellineFrames::CoLay(Play play, size_t first) {
  Lay(*play, first);
  for (size_t board = first + 1; board < play->Frames.size(); ++board) CoSpread(play, board);
  co_await Seconds(shown);
}

Routine NorvellineFrames::CoSpread(Play play, size_t board) {
  bool hasSpread = false;
  for (size_t i = 0; i < std::min(play->TriggeredPoses.size(), play->RandomPoses.size()); ++i) {
    int from = play->TriggeredPoses[i], to = play->RandomPoses[i];
    if (std::min(from, to) < 0 || std::max(from, to) >= cells ||
        play->GradeOn(board, to) == play->GradeOn(board - 1, to))
      continue;
    if (NorvellineFrame* one = FrameAt(from)) one->Flash();
    Send(play->Mode == "FG4" ? "diamond" : "gold", places[from], places[to], fastFlight, Arc() * 1.5f);
    hasSpread = true;
  }
  if (hasSpread) {
    View()->PlaySound("Spread_Fly");
    co_await Seconds(fastFlight);
  }
  Lay(*play, board);
}

// ---- how free games begin

Routine NorvellineFrames::CoBegin(Play play, Vec2 from) {
  Clear(0);
  if (places.empty() || play->IsByCrosses()) Measure();
  if (play->FgType == "FG2") {
    co_await CoSaw(play, from);
  } else if (play->IsByCrosses()) {
    co_await CoLay(play, 0);
  } else if (!play->Frames.empty()) {
    size_t last = play->Frames.size() - 1;
    for (int cell = 0; cell < cells; ++cell)
      if (play->GradeOn(last, cell) >= 0) Send(play->FgType, from, places[cell], flight, Arc());
    co_await Seconds(flight);
    Lay(*play, last);
    co_await Seconds(shown);
  }
}

// In each row a hook pulls out the saws to the right, the rightmost first. Behind a saw the planks stay open: frames
// lie there.
Routine NorvellineFrames::CoSaw(Play play, Vec2 from) {
  std::vector<std::vector<int>> waves;
  std::map<int, size_t> saws;  // of a row, so far
  for (int row = 0; row < static_cast<int>(hooks.size()); ++row)
    for (int reel = width - 1; reel >= 0; --reel) {
      size_t cell = static_cast<size_t>(row * width + reel);
      if (cell >= play->Window.size() || play->Window[cell] != saw) continue;
      size_t wave = saws[row]++;
      if (wave == waves.size()) waves.emplace_back();
      waves[wave].push_back(static_cast<int>(cell));
      Send("FG2", from, places[(row + 1) * width - 1] + (places[1] - places[0]) * 0.7f, flight,
           75 * static_cast<float>(wave + 1));
    }
  co_await Seconds(zoomTime + hookStep);
  for (const std::vector<int>& wave : waves) {
    auto reachOf = [this](int cell) { return hookStart + hookStep * static_cast<float>(width - cell % width); };
    float longest = 0;
    for (int cell : wave) longest = std::max(longest, reachOf(cell));
    View()->PlaySound("hook_forward");
    for (int cell : wave) {
      hooks[cell / width]->Reach(places[cell], reachOf(cell));
      CoOpenPlanks(cell, longest, reachOf(cell));
    }
    co_await Seconds(2 * longest + grabTime);
  }
  Restore(*play);
}

Routine NorvellineFrames::CoOpenPlanks(int cell, float reach, float seconds) {
  Ref one = hooks[cell / width];
  co_await Seconds(reach);
  one->Grab();
  View()->PlaySound("hook_grab");
  co_await Seconds(grabTime);
  if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel) reel->UpdateSymbolData(row, hole);
  one->Pull(seconds);
  View()->PlaySound("hook_backward");
  for (int open = cell; open < (cell / width + 1) * width; ++open) {
    NorvellineFrame* stands = FrameAt(open);
    Frame(open, stands ? std::min(stands->Grade() + 1, grades - 1) : 0);
    co_await Seconds(sawStep);
  }
}

// ---- each free spin

Routine NorvellineFrames::CoPlay(LineOutputPtr output) {
  if (!View()->IsFreeSpins()) co_return;
  Play play = Of<Result>(output);
  if (play->Frames.size() > 1) {
    View()->Dim(false);
    for (int cell = 0; cell < static_cast<int>(play->Window.size()); ++cell)
      if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel && play->Window[cell] == cross)
        reel->ShowWinAnimationWithTwin(row, Full, true);
    co_await Seconds(FullTime() / 2);
    View()->HideTwins();
    Measure();
    co_await CoLay(play, 1);
  }
  Restore(*play);
  if (play->FsLeft <= 0) co_await CoChests(play);
}

// ---- after the last

// Frames become chests, grade by grade. Chests of the lower grades open together, the others one by one, the best ones
// last.
Routine NorvellineFrames::CoChests(Play play) {
  const Decimal bet = View()->PlayedBet();
  std::array<std::vector<int>, grades> chests;
  std::vector<Worth*> shares;
  chestPays.clear();
  for (int cell = 0; cell < cells; ++cell)
    if (NorvellineFrame* one = FrameAt(cell)) {
      chests[one->Grade()].push_back(cell);
      std::string prize = game->prizes.Read(play->TextOn(cell), bet, PrizeUnit::Money);
      Decimal worth = game->prizes.Worth(prize, bet);
      shares.push_back(&(chestPays[cell] = {worth, game->prizes.IsJackpot(prize) ? worth : 0}));
    }
  ShareOut(WinShare(), shares);
  co_await Seconds(chestTime);
  for (int grade = 0; grade < grades; ++grade) {
    for (int cell : chests[grade]) FrameAt(cell)->BecomeChest();
    if (!chests[grade].empty()) View()->PlaySound("prize_{1}", true, grade);
    co_await Seconds(chestTime);
  }
  for (int grade = 0; grade < grades; ++grade) {
    const std::vector<int>& all = chests[grade];
    if (grade < dear && !all.empty()) co_await CoOpen(play, all, grade);
    for (size_t i = 0; grade >= dear && i < all.size(); ++i) co_await CoOpen(play, {all[i]}, grade);
  }
  co_await Seconds(shown);
}

Routine NorvellineFrames::CoOpen(Play play, std::vector<int> chests, int grade) {
  Decimal bet = View()->PlayedBet();
  auto prizeIn = [&](int cell) { return game->prizes.Read(play->TextOn(cell), bet, PrizeUnit::Money); };
  const float seconds = openTime + openLonger * static_cast<float>(grade);
  for (int cell : chests) FrameAt(cell)->Shake(seconds, bet);
  View()->PlaySound("prize_anticipation_{1}", true, grade);
  co_await CoTakeIn(seconds);
  View()->Sounds().Stop("prize_anticipation");
  View()->PlaySound("prize_open_{1}", true, grade);
  Decimal won;
  for (int cell : chests) {
    FrameAt(cell)->Open(prizeIn(cell), bet);
    won += chestPays[cell].sum;
  }
  co_await Seconds(shown / 2);
  View()->Count(won);
  co_await Seconds(shown / 2);
}

// The reels show their symbols again as soon as the round is over. They would be seen behind the open chests, so they
// are hidden again in each frame.
void NorvellineFrames::OnLateFrame() {
  for (const One& one : All()) {
    if (!one.object->Need<NorvellineFrame>()->IsChest()) continue;
    if (auto [reel, row] = View()->Board().ReelAndRow(one.place.row * width + one.place.reel); reel) {
      reel->HideTwin(row, false);
      reel->HideSymbol(row);
    }
  }
}

void NorvellineFrames::OnFreeSpins(bool runs) {
  ReelOverlay::OnFreeSpins(runs);
  if (!runs) View()->HideTwins();  // the symbols that the chests have hidden come back
}

void NorvellineFrames::Stop() {
  Clear(0);
  for (Object* one : Host()->Children()) one->Destroy();  // also those that still fade
  ReelOverlay::Stop();
  for (const auto& one : hooks) one->Reset();
  View()->Sounds().Stop("prize_anticipation");
}

}  // namespace games::norvelline
