#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScaleToFit.h"
#include "engine/ui/Text.h"
#include "slots/config/SlotLook.h"

namespace slots {
namespace {

constexpr Vec2 frameBorder{76, 76};   // what the frame is larger than the window
constexpr Vec2 besideReels{48, 234};  // of the screen, for whatever lies around them

// What takes the colour of the game: its picture in greys, and how bright the colour is there.
struct Tinted {
  std::string_view picture, plain;
  float value;
};
constexpr Tinted tinted[] = {{"plates/reel_column", "plates/plain_column", 0.44f},
                             {"plates/bet_panel", "plates/plain_bet_panel", 0.54f},
                             {"plates/panel", "plates/plain_panel", 0.5f},
                             {"plates/round_dark", "plates/plain_round", 0.4f},
                             {"plates/pill_dark", "plates/plain_pill", 0.4f},
                             {"popups/free_spins_body", {}, 0.86f},
                             {"popups/more_spins_body", {}, 0.86f},
                             {"popups/counter_body", {}, 0.86f}};

// The board of a popup. One that its game has drawn itself ("own", if it is there) has heroes on top of it: it is
// larger, and hangs so low that they stay below the top panel.
class PopupPlate : public Component {
 public:
  void OnCreate() override {
    if (Picture::Exists(drawn)) Need<Image>()->SetPictureName(drawn);
    if (!IsOwn()) return;
    Object* window = Host()->Parent();
    Host()->SetPosition({0, 72});
    Host()->SetRectSize({960, 640});
    window->SetPosition({0, -112});
    if (Object* title = window->Child("Title")) title->SetPosition({0, 146});
    if (Object* size = window->Child("Size/Words")) size->SetScale(belowHeroes);
  }
  bool IsOwn() const { return !Name().starts_with("popups/"); }
  void Say(const std::map<std::string, std::string>& boards) {
    auto own = boards.find(Host()->Parent()->Parent()->Name());
    Object* above = Host()->Parent()->Child("Above");
    if (own != boards.end() && above) above->Need<Text>()->SetTerm(own->second);
  }
  void TakeFrom(const std::string& game) {  // if it has drawn one
    std::string own = "games/" + game + Name().substr(Name().rfind('/'));
    if (!IsOwn() && Picture::Exists(own)) Need<Image>()->SetPictureName(own);
  }

 private:
  std::string Name() const {
    PicturePtr picture = Ref(Get<Image>())->GetPicture();
    return picture ? picture->Name() : "popups/";
  }
  static constexpr float belowHeroes = 0.66f;  // what a large win is called must not cover their faces
  std::string drawn = field("own");
};
const Component::Known<PopupPlate> board;

// Dresses a slot's root: what its template leaves without a picture, a frame that fits the window of its reels, and the
// colour of the game on reels, panel and popups. Pictures called "Character" show the game's own. Boards that the game
// has drawn itself, with its heroes around, take the place of the usual ones: "games/ID/free_spins",
// "games/ID/summary". What a popup says in the game is in its "popupTerms".
class SlotLookSetter : public Component {
 public:
  void OnCreate() override {
    const SlotLook& look = SlotLook::Of(game);
    for (auto [image, picture] :
         {std::pair(background.Get(), look.background), std::pair(freeBackground.Get(), look.freeBackground),
          std::pair(frame.Get(), look.frame)})
      if (image && !image->GetPicture()) image->SetPictureName(picture);
    for (PopupPlate* one : popupPlates) one->TakeFrom(game);
    for (PopupPlate* one : GetAllBelow<PopupPlate>(Inactive::Include)) one->Say(look.popupTerms);
    for (Image* image : GetAllBelow<Image>(Inactive::Include)) Dress(*image, look);
    FitFrame();
  }
  void OnLateFrame() override { FitFrame(); }

 private:
  void FitFrame() {
    if (!window || !frame || window->Size() == framed) return;
    framed = window->Size();
    frame->Host()->SetRectSize(framed + frameBorder);
    for (Object* part : {frame->Host(), window->Parent()})
      if (auto* scale = part->Get<ScaleToFit>()) scale->SetSize(framed + beside);
  }

  static void Dress(Image& image, const SlotLook& look) {
    if (!image.GetPicture()) {
      if (image.Host()->Name() != "Character" || look.character.empty() || HasOwnBoard(image)) return;
      image.SetPictureName(look.character);
      return image.SetAlpha(1);
    }
    auto one = std::ranges::find(tinted, image.GetPicture()->Name(), &Tinted::picture);
    if (one == std::end(tinted)) return;
    if (!one->plain.empty()) image.SetPictureName(one->plain);
    float alpha = image.GetAlpha();
    image.SetColor(look.Tone(one->value));
    image.SetAlpha(alpha);
  }

  // A board that the game has drawn itself shows its heroes already.
  static bool HasOwnBoard(const Image& character) {
    auto* board = character.Host()->Parent()->GetBelow<PopupPlate>(Inactive::Include);
    return board && board->IsOwn();
  }

  std::string game = field("game");
  Ref<Image> background = field("background"), freeBackground = field("freeBackground"), frame = field("frame");
  Ref<Object> window = field("window");  // as large as the reels
  std::vector<Ref<PopupPlate>> popupPlates = field("popupPlates");
  Vec2 beside = field("beside", besideReels), framed;
};
const Component::Known<SlotLookSetter> dresser;

// A text that says what the game is called.
class SlotName : public Component {
 public:
  void OnCreate() override {
    auto data = ReadDataFile("games/" + game + "/game.json");
    if (auto* text = Get<Text>(); text && data) text->SetText(Upper((*data)["title"].Text()));
  }

 private:
  std::string game = field("game");
};
const Component::Known<SlotName> name;

}  // namespace
}  // namespace slots
