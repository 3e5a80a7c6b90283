#include "engine/base/Lists.h"
#include "services/text/NumberFormatHelper.h"
#include "support/Memory.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Brellow, EverySlot, testing::Values("Brellow"));
INSTANTIATE_TEST_SUITE_P(Meadow, EverySlot, testing::Values("Meadow"));

// What the casino paid, what the game keeps and what the player reads are the same in every round, whatever happens is
// heard, and a long evening of coming and going costs no memory.
TEST_P(EverySlot, AgreesOnEveryRoundOfALongEvening) {
  SlotTable table(GetParam());
  Template("shell/Sounds").Build(nullptr);
  LogEar silent([](const std::string& text) { EXPECT_FALSE(text.starts_with("SlotSounds: ")) << text; });
  size_t after = 0;
  for (int round = 0; round < 1000; ++round) {
    standin::Cents before = table.casino->player.balance;
    ASSERT_TRUE(table.Round(0.25f)) << round << ": " << table.road;
    Decimal won = Decimal(table.casino->player.balance - before + 100).DividedBy(100, 2);
    ASSERT_EQ(table.game->DataStorage().Win(), won) << round << ": " << table.road;
    ASSERT_EQ(table.Shown(), services::NumberFormatHelper::Instance().GetCurrencyOptionalFormat(won)) << round;
    if (round % 50 == 0) {
      table.Leave();
      table.Open();
    }
    if (round == 499) after = MemoryTaken();
  }
  EXPECT_EQ(table.casino->plays, table.casino->finishes);
  size_t most = after + 256 * 1024;
  EXPECT_LT(MemoryTaken(most), most);
}

// A refusal may come before the reels have started, while they do, or late: they land where they stood, and turn again.
TEST_P(EverySlot, ComesToRestWheneverItIsRefused) {
  SlotTable table(GetParam());
  table.casino->refuses = true;  // the very first one, before the game has seen any result
  table.game->Play(1);
  table.world.Run(0.3f, 0.05f);
  table.Refuse();
  ASSERT_TRUE(table.Rest());
  auto window = [&] {
    std::string ids;
    if (!table.view) return ids;  // no reels
    for (int reel = 0; reel < table.view->ReelsSpinner()->ReelsCount(); ++reel)
      for (int row = 0; row < table.view->RowsOn(reel); ++row) {
        const SlotIcon* symbol = table.view->ReelsSpinner()->ReelAt(reel)->GetSymbolInfo(row);
        ids += (symbol ? std::to_string(symbol->Id) : "covered") + " ";  // by a tall one
      }
    return ids;
  };
  for (int frames = 0; frames < 40; ++frames) {
    ASSERT_TRUE(table.Round(0.1f)) << frames;
    std::string before = window();
    table.casino->refuses = true;
    table.game->Play(1);
    for (int i = 0; i < frames; ++i) table.world.Step(0.05f);
    table.Refuse();
    ASSERT_TRUE(table.Rest()) << frames;
    EXPECT_TRUE(!table.view || table.view->ReelsSpinner()->State() == ReelState::Stop) << frames;
    EXPECT_EQ(window(), before) << frames;
  }
  EXPECT_EQ(table.casino->plays, table.casino->finishes);
}

// Those that say something: neither nothing nor 0.
static void AddKeys(const Json& in, const std::string& path, std::vector<std::string>& to) {
  for (const Json& one : in.Items()) AddKeys(one, path, to);
  for (const auto& [name, value] : in.Entries()) {
    if (value.Size() > 0 || (!value.Text().empty() && Decimal::Parse(value.Text()) != Decimal()))
      AddUnique(to, path + name);
    AddKeys(value, path + name + "/", to);
  }
}

// The answers of a series that ends after three rounds at most.
static Json Beginning(Json rounds) {
  constexpr size_t most = 3;
  if (!rounds.IsArray() || rounds.Size() < 2) return rounds;
  rounds.Items().resize(std::min(rounds.Size(), most));
  for (auto& [key, value] : rounds.Items().back().At("output").Entries())
    if (key == "$free" || key.find("s_left") != key.npos) value = 0;
  return rounds;
}

// Whatever an answer lacks, the round ends, WIN never falls, and ends at what was paid. Each key is missing once, in
// the shortest of the prepared answers in which it says something.
TEST_P(EverySlot, EndsAtWhatWasPaidWhateverIsMissing) {
  const std::string folder = "games/" + Lower(GetParam()) + "/answers/";
  if (!exists(AssetRoot() / folder)) return;
  std::set<std::pair<uintmax_t, std::string>> answers;
  for (const auto& file : std::filesystem::directory_iterator(AssetRoot() / folder))
    answers.emplace(file_size(file), file.path().filename());
  std::vector<std::string> tried{"playPrize", "output", "input", "playerBalance"};
  std::optional<SlotTable> table;
  std::string faults, seen;
  Decimal won;
  for (const auto& [size, answer] : answers) {
    Json whole = *ReadDataFile(folder + answer);
    if (!whole.IsArray()) whole = Json::List({whole});
    const Json beginning = Beginning(whole);
    std::vector<std::string> keys;
    AddKeys(beginning, "", keys);
    for (const std::string& key : keys) {
      if (Contains(tried, key)) continue;
      tried.push_back(key);
      const bool tellsEnd = key.find("s_left") != key.npos;  // without it the client counts by itself
      if (!table) {
        table.emplace(GetParam());
        if (!table->view) return;  // no reels
        table->view->DataStorage()->WinChanged.Subscribe(&table->world, [&](Decimal win) {
          if (win < won && win > 0) seen += " WIN falls from " + won.Text() + " to " + win.Text();
          won = win;
        });
      }
      won = 0;
      table->casino->lacks = key;
      table->casino->player.plays.clear();  // of a series whose end nobody has told
      table->casino->games->Forget(table->casino->game);
      for (const Json& round : (tellsEnd ? whole : beginning).Items())
        table->casino->games->ForceAnswer(table->casino->game, round);
      standin::Cents before = table->casino->player.balance;
      if (!table->Round(1)) seen += " it never ends: " + table->road;
      Decimal paid = Decimal(table->casino->player.balance - before + 100).DividedBy(100, 2);
      if (table->game->DataStorage().Win() != paid) seen += " WIN ends at " + won.Text() + ", paid were " + paid.Text();
      if (!seen.empty()) faults += "\n" + answer + " without " + key + ":" + seen;
      if (!std::exchange(seen, "").empty()) table.reset();  // the next key has its own chance
    }
  }
  EXPECT_EQ(faults, "");
}

// What the player has seen: WIN after each spin, and "!" where it had a big-win popup.
struct Diary : Component {
  SlotTable* table = nullptr;
  std::string says;
  bool hasBigWin = false;
  void OnFrame() override { hasBigWin |= table->view->IsBigWinOpen(); }
  void Begin() {
    table->game->StateMachine().StateChanged.Subscribe(this, [this](SlotStateMachineState, SlotStateMachineState now) {
      if (now != SlotStateMachineState::Idle) return;
      says += table->game->DataStorage().Win().Trimmed().Text() + (std::exchange(hasBigWin, false) ? "! " : " ");
    });
  }
};

static void AddToSums(Json& in, Decimal more) {
  for (Json& one : in.Items()) AddToSums(one, more);
  for (auto& [key, value] : in.Entries())
    if (!key.starts_with("cumul_win")) AddToSums(value, more);
    else if (auto sum = ReadValue<Decimal>(value); sum > 0) value = (sum + more).Text();
}

// The sums of free spins hold what has won them, or begin anew, as the casino likes; and a recorded series has one
// prize.
TEST_P(EverySlot, WinsAlikeHoweverTheCasinoAddsUp) {
  const std::string folder = "games/" + Lower(GetParam()) + "/answers/";
  if (!exists(AssetRoot() / folder)) return;
  auto sumOf = [](const Json& round) { return ReadValue<Decimal>(round["output"]["cumul_win"]); };
  auto prizeOf = [](const Json& round) { return ReadValue<Decimal>(round["playPrize"]); };
  for (const auto& file : std::filesystem::directory_iterator(AssetRoot() / folder)) {
    const Json whole = *ReadDataFile(folder + file.path().filename().string());
    if (!whole.IsArray() || whole.Size() < 2) continue;
    const Json rounds = Beginning(whole);
    // What is left out must be something.
    const Decimal before = prizeOf(rounds[0]), first = std::max<Decimal>(1, before);
    const bool beginsAnew = sumOf(rounds[1]) < before + prizeOf(rounds[1]);
    std::string usual;
    for (const auto& [isAnew, isRecorded] : {std::pair(false, false), {true, false}, {true, true}}) {
      Json told = rounds;
      told.Items()[0].Set("playPrize", first).At("output").Set("cumul_win", first);
      const Decimal more = Decimal(isAnew ? 0 : first) - (beginsAnew ? 0 : before);
      ReplayData recording{.BetAmount = 1, .PlayPrize = first};
      std::string lines = told[0]["output"].Write();
      for (size_t i = 1; i < told.Size(); ++i) {
        AddToSums(told.Items()[i].At("output"), more);
        told.Items()[i].At("output").Set("cumul_win", sumOf(rounds[i]) + more);
        recording.PlayPrize += prizeOf(told[i]);
        lines += "\n" + told[i]["output"].Write();
      }
      recording.Output = Json(Json(lines).Write());

      SlotTable table(GetParam());
      if (!table.view) return;  // no reels
      Diary& diary = *Object::New("Diary", nullptr)->Add<Diary>();
      diary.table = &table;
      diary.Begin();
      if (isRecorded) {
        table.game->ReplayGame(recording);
        table.world.Step(0.05f);
        EXPECT_TRUE(table.Rest(0.25f));
      } else {
        for (const Json& one : told.Items()) table.casino->games->ForceAnswer(table.casino->game, one);
        EXPECT_TRUE(table.Round(0.25f));
      }
      if (usual.empty()) usual = diary.says;
      EXPECT_EQ(diary.says, usual) << file.path().stem() << (isRecorded ? ", recorded" : ", summed up anew");
      EXPECT_EQ(table.game->DataStorage().Win(), recording.PlayPrize) << file.path().stem() << ": " << diary.says;
    }
  }
}
