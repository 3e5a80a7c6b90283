/*
 * Shows the best wins when the second tab is chosen: the old rows go, the casino is asked, and the
 * answer is sorted and built into rows. Each row tells of a click on its replay button, and the
 * view passes it on together with the win. Any tab click or change of player drops the question
 * that is under way.
 */
#include "features/account/profile/ProfileTopWinView.h"

#include "core/IPlayer.h"
#include "core/games/GamePicture.h"
#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "features/account/ProfileRequests.h"
#include "play/interfaces/ITurboGameManager.h"
#include "services/text/NumberFormatHelper.h"

namespace features::account {
namespace {

const Component::Known<ProfileTopWinView> known;
const Component::Known<TopWinItem> item;

struct TurboGameReplays {
  std::vector<TurboGameTopWinData> TopWins = field("topWins");
};

}  // namespace

void ProfileTopWinView::OnCreate() {
  profilePage->PartButtonClicked.Subscribe(this, &ProfileTopWinView::OnPartButtonClick);
  IPlayer::Changed.Subscribe(this, [this] {
    // A late answer would put the former player's wins before the new one. As that answer no
    // longer comes to hide the loading sign, it is hidden here.
    question.LetGo();
    loading->SetActive(false);
    UpdatePage({});
  });
}

void ProfileTopWinView::OnPartButtonClick(int index) {
  question.LetGo();
  if (index != 1) return;
  UpdatePage({});
  Say({});
  loading->SetActive(true);
  // The time is the server's, not the device's; the Z marks it as UTC.
  std::string now = ServerNow().Text("yyyy-MM-ddTHH:mm:ss.ffffff") + "Z";
  question.Ask(Quietly(ProfileRequests::GetTurboGameReplays(now)), [this](const ReqEvtArgs& answer) {
    loading->SetActive(false);
    if (!answer.IsSuccessResponse()) return Say("ProfileNotLoaded");
    UpdatePage(ReadRecord<TurboGameReplays>(answer.parsedContent).TopWins);
    // Judged by the rows just built, so it must follow `UpdatePage`. The empty term hides the
    // message.
    Say(items.empty() ? "TopWinsNone" : "");
  });
}

void ProfileTopWinView::UpdatePage(std::vector<TurboGameTopWinData> wins) {
  // `items` is emptied before the rows are destroyed, and a row that is already gone is skipped.
  for (const auto& one : std::exchange(items, {}))
    if (one) one->Destroy();
  // The minus turns the order round: wins of 50 and 200 sort as -200 and -50, so 200 comes first.
  SortBy(wins, [](const TurboGameTopWinData& win) { return -win.WinAmount; });
  auto* turbo = FindController<play::ITurboGameManager>();
  for (const auto& win : wins) {
    auto* row = itemTemplate.Build<TopWinItem>(list);
    row->Set(win, turbo && turbo->ReplayPossible(GameOf(win.GameType).number));
    // The handler keeps its own copy of the win, since `wins` ends with this method.
    row->Clicked.Subscribe(this, [this, win] { ReplayClicked.Raise(win); });
    items.emplace_back(row->Host());
  }
}

void ProfileTopWinView::Say(std::string_view term) {
  emptyPage->SetTerm(term);
  emptyPage->Host()->SetActive(!term.empty());
}

void TopWinItem::Set(const TurboGameTopWinData& win, bool canReplay) {
  const std::string name = core::TitleOf(core::GameOf(win.GameType));
  const std::string picture = core::PictureOf(core::GameOf(win.GameType), "tile_single");
  // A game without a title is shown by the type that the casino sent.
  game->SetText(Upper(name.empty() ? win.GameType : name));
  icon->SetPictureName(picture.empty() ? "icons/trophy" : picture);  // this client is older than the game
  // A time that can't be parsed leaves the date blank; otherwise it is shown in local time.
  auto played = DateTime::ParseIso(win.GameTs);
  date->SetText(played ? played->ToLocal().Text("dd.MM.yyyy HH:mm") : "");
  amount->SetText(Format(Term("TurboGameCurrencyAndSum"), AmountText(win.WinAmount)));
  const auto& numbers = NumberFormatHelper::Instance();
  std::string by = numbers.GetCurrencyFormat(win.Multiply, "0.##");
  // A multiplier of 3 is shown with an x before it; zero or less leaves the place blank.
  times->SetText(win.Multiply > 0 ? "x" + by : "");
  replay->Host()->SetActive(canReplay);
}

}  // namespace features::account
