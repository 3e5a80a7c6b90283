/*
 * Answers the calls about getting in, passwords, closing an account, consents, subscriptions and
 * the face that a player shows. Each House::Open block registers its handlers with the house; Desk
 * and Faces live on in shared pointers that the handlers hold. Codes come from the house's
 * sessions: one call sends a code, a later one enters it. What has to last is written to the
 * player's kept data.
 */
#include <openssl/evp.h>

#include "engine/base/Codes.h"
#include "engine/base/Text.h"
#include "standin/House.h"

namespace standin {
namespace {

// A password as it is remembered: nobody reads it from there.
std::string Seal(const std::string& password, const std::string& salt) {
  // The salt is the user id, so two players with one password have different seals. The same input
  // gives the same seal, which is how Knows compares. Another digest, length or number of rounds
  // would make the kept seals useless.
  unsigned char bytes[32];
  PKCS5_PBKDF2_HMAC(password.c_str(), int(password.size()), reinterpret_cast<const unsigned char*>(salt.data()),
                    int(salt.size()), 100'000, EVP_sha256(), sizeof bytes, bytes);
  return engine::ToBase64({reinterpret_cast<const char*>(bytes), sizeof bytes});
}

// Who has an account here, and how he gets in. Player 2001 is known from the start, by the phone and e-mail of his past
// and the password lion2026. Every other number belongs to somebody new.
struct Desk {
  House& house;
  std::pair<std::string, std::string> newPassword;  // until its code is entered

  static void SetPassword(Player& player, const std::string& password) {
    player.kept.Set("password", Seal(password, std::to_string(player.userId)));
  }
  static bool Knows(const Player& player, const std::string& password) {
    const Json& own = player.kept["password"];
    // This holds only until a password is set: from then on the kept seal alone decides.
    if (own.IsNull()) return player.userId == 2001 && password == "lion2026";
    return own.Text() == Seal(password, std::to_string(player.userId));
  }
  Player* Find(const std::function<bool(const Json& kept)>& isHis) const {
    // The walk goes through all accounts, so the test for found keeps the first match from being
    // replaced by a later one. Demo players don't count.
    Player* found = nullptr;
    house.accounts.ForEach([&](Player& player) {
      if (!found && !player.demo && isHis(player.kept)) found = &player;
    });
    return found;
  }
  Player& Add(const std::string& phone) const {
    Player& player = house.accounts.Member(phone);
    // The e-mail starts empty, and ByEmail refuses to look for an empty one, so players without an
    // address aren't mistaken for each other.
    player.kept.Set("phone", phone).Set("email", "");
    return player;
  }
  // Tests sign people in by short names: those have an account at once.
  Player* ByPhone(const std::string& phone) const {
    // An empty phone fits the first member there is. A phone of up to 8 characters gets an account
    // on the spot, so the result is null only for longer ones that nobody has. For Register this
    // means that a short phone is already in use.
    Player* known = Find([&](const Json& kept) { return phone.empty() || kept["phone"].Text() == phone; });
    return known || phone.size() > 8 ? known : &Add(phone);
  }
  Player* ByEmail(const std::string& email) const {
    // Without the test for an empty e-mail, a request without one would find the first player who
    // has none.
    return Find(
        [&](const Json& kept) { return !email.empty() && engine::SameIgnoringCase(kept["email"].Text(), email); });
  }
  void Check(const std::string& code) const {  // and leaves it for the next step
    if (code.empty() || code != house.sessions.SentCode()) throw Refusal(400, "INVALID_CODE");
  }
  static bool IsClosed(const Player& player) { return player.kept["isClosed"].Bool(); }

  Json Login(Visit& visit) {
    // The code is compared first but used up only after the other checks. So when the phone turns
    // out to be unknown, the same code still serves for Register.
    Check(visit.body["code"].Text());
    Player* player = ByPhone(visit.body["phone"].Text());
    if (!player) throw Refusal(404, "PHONE_NOT_EXISTS");
    if (IsClosed(*player)) throw Refusal(400, "INACTIVE_USER");
    house.sessions.CheckCode(visit.body["code"].Text());
    return house.sessions.SignIn(*player);
  }

  Json Register(Visit& visit) {
    std::string phone = visit.body["phone"].Text(), promoCode = engine::Upper(visit.body["promoCode"].Text());
    Check(visit.body["code"].Text());
    // All refusals come before the code is used up and the account is made. Somebody who mistyped
    // his promo code can try again with the same phone code, and no half-made account is left
    // behind.
    if (ByPhone(phone)) throw Refusal(400, "PHONE_USED_ERROR");
    auto use = house.UseOfCode(promoCode);
    if (!promoCode.empty() && !use) throw Refusal(400, "PROMO_CODE_NOT_FOUND");
    house.sessions.CheckCode(visit.body["code"].Text());
    Player& player = Add(phone);
    // The balance is cleared before the promo code is applied; the other way round, money from the
    // code would be lost.
    player.balance = 0;
    if (use) use(player);
    return house.sessions.SignIn(player);
  }

  Json LoginByEmail(Visit& visit) {
    Player* player = ByEmail(visit.body["email"].Text());
    if (!player) throw Refusal(400, "EMAIL_NOT_EXISTS");
    // The password is checked before the closed mark, so only somebody who knows it learns that
    // the account is closed.
    if (!Knows(*player, visit.body["password"].Text())) throw Refusal(400, "WRONG_PASSWORD");
    if (IsClosed(*player)) throw Refusal(400, "INACTIVE_USER");
    return house.sessions.SignIn(*player);
  }

  Json ResetPassword(Visit& visit) {
    if (!ByEmail(visit.body["email"].Text())) throw Refusal(400, "EMAIL_NOT_EXISTS");
    // The new password is only put aside here. ConfirmPassword seals it when the code is entered,
    // and until then the old one stays in force.
    newPassword = {visit.body["email"].Text(), visit.body["password"].Text()};
    return SendCode(visit);
  }
  Json ConfirmPassword(Visit& visit) {
    house.sessions.CheckCode(visit.body["code"].Text());
    if (Player* player = ByEmail(newPassword.first)) SetPassword(*player, newPassword.second);
    return Json::Object();
  }
  Json ChangePassword(Visit& visit) {
    if (!Knows(*visit.player, visit.body["oldPassword"].Text())) throw Refusal(400, "WRONG_PASSWORD");
    SetPassword(*visit.player, visit.body["newPassword"].Text());
    return house.sessions.SignIn(*visit.player);
  }

  Json Deactivate(Visit& visit) {
    // Closing only sets a mark, and the rest of the account stays. Login and LoginByEmail refuse
    // while it is set, and Reactivate clears it.
    visit.player->kept.Set("isClosed", true);
    return Json::Object();
  }
  Json Reactivate(Visit& visit) {
    // The phone is looked up before the code is used up, so a wrong number doesn't cost the code.
    Player* player = ByPhone(visit.body["phone"].Text());
    if (!player) throw Refusal(404, "PHONE_NOT_EXISTS");
    house.sessions.CheckCode(visit.body["code"].Text());
    player->kept.Set("isClosed", false);
    return house.sessions.SignIn(*player);
  }

  Json SendEmailCode(Visit& visit) {
    if (ByEmail(visit.body["email"].Text())) throw Refusal(400, "EMAIL_USED_ERROR");
    return SendCode(visit);
  }
  Json UpdateEmail(Visit& visit) {
    // The address is checked again although SendEmailCode did so, since another player may have
    // taken it in the meantime. The player's own present address counts as used too.
    if (visit.player->demo || ByEmail(visit.body["email"].Text())) throw Refusal(400, "EMAIL_USED_ERROR");
    house.sessions.CheckCode(visit.body["code"].Text());
    visit.player->kept.Set("email", visit.body["email"]);
    return Json::Object();
  }

  // Where the assistant writes: an address of another player is refused.
  Json ConfirmAssistant(Visit& visit) {
    house.sessions.CheckCode(visit.body["code"].Text());
    return Json::Object();
  }
  Json RegisterAssistant(Visit& visit) {
    const Player* owner = ByEmail(visit.body["email"].Text());
    // Unlike in SendEmailCode, the player's own address is welcome here.
    if (owner && owner != visit.player) throw Refusal(400, "EMAIL_USED_ERROR");
    return SendCode(visit);
  }

  // The visit isn't needed, but the parameter gives this the same signature as the other handlers,
  // so that it can be registered like them.
  Json SendCode(Visit&) {
    house.SendCode();
    return Json::Object();
  }
};

const bool desk = House::Open([](House& house) {
  auto desk = std::make_shared<Desk>(house);
  auto answer = [&](const char* path, Json (Desk::*said)(Visit&)) {
    // The handler copies the shared pointer and the member pointer, because both locals are gone
    // when the first call comes.
    house.Answer(std::string("POST /api/v2/") + path, [desk, said](Visit& visit) { return (*desk.*said)(visit); });
  };
  answer("login/sendCode", &Desk::SendCode);
  answer("login", &Desk::Login);
  answer("register", &Desk::Register);
  answer("login/byEmail", &Desk::LoginByEmail);
  answer("password/resetToEmail", &Desk::ResetPassword);
  answer("password/confirm", &Desk::ConfirmPassword);
  answer("password/change", &Desk::ChangePassword);
  answer("profile/reactivate/send_code", &Desk::SendCode);
  answer("profile/reactivate", &Desk::Reactivate);
  answer("profile/deactivate", &Desk::Deactivate);
  answer("profile/emailCode", &Desk::SendEmailCode);
  answer("profile/updateEmail", &Desk::UpdateEmail);
  answer("register/chatBotUser/email/register", &Desk::RegisterAssistant);
  answer("register/chatBotUser/email/confirm", &Desk::ConfirmAssistant);
});

// Whoever gives all consents that he was asked for gets what was promised for them.
const bool consents = House::Open([](House& house) {
  house.Add("POST /api/v2/agreements", [&house](Visit& visit, Json&) {
    Player& player = *visit.player;
    const auto gives = [&](const Json& wanted) {
      return std::ranges::any_of(player.kept["agreements"].Items(),
                                 [&](const Json& one) { return one["type"] == wanted && one["value"].Bool(); });
    };
    // Both lists are taken out before they are cleared below, so the bonuses can still be handed
    // out afterwards.
    const Json wanted = player.kept["requiredAgreements"], bonuses = player.kept["agreementBonuses"];
    // all_of is true for an empty list, so the size is tested first: where nothing was asked for,
    // nothing is earned.
    if (wanted.Size() == 0 || !std::ranges::all_of(wanted.Items(), gives)) return;
    // Clearing the lists makes the bonus a single one: the next call finds nothing wanted and
    // returns above.
    player.kept.Set("requiredAgreements", Json::List()).Set("agreementBonuses", Json::List());
    for (const Json& one : bonuses.Items()) house.Give(player, {one["name"].Text(), one["count"].Double()});
  });
});

// What the profile calls a subscription is the same consent as in the settings.
const bool subscriptions = House::Open([](House& house) {
  for (auto [name, type] : {std::pair("sms", "SMS"), {"email", "EMAIL"}}) {
    auto find = [type](Json& agreements) {
      return std::ranges::find(agreements.Items(), type, [](const Json& one) { return one["type"].Text(); });
    };
    house.Value(std::string(name) + "Subscription", [find](const Player& player) {
      // This works on a copy, because the player is const here and find takes a list that can be
      // changed.
      Json agreements = player.kept["agreements"];
      auto own = find(agreements);
      return Json(own != agreements.Items().end() && (*own)["value"].Bool());
    });
    house.Answer("POST /api/v2/profile/" + std::string(name) + "Subscription", [find, type](Visit& visit) {
      Json& agreements = visit.player->kept.At("agreements");
      // The old entry goes before the new one is added; otherwise find would stop at the old one
      // and go on telling its value.
      if (auto own = find(agreements); own != agreements.Items().end()) agreements.Items().erase(own);
      agreements.Add(Json::Object({{"type", type}, {"value", visit.body["subscribe"].Bool()}}));
      return Json::Object();
    });
  }
});

// How players show themselves to others. What is tried on counts against ten changes; a save makes it real.
struct Faces {
  // One counter serves all players, so the faces that somebody is offered depend also on what
  // others try.
  int turn = 0;

  Json Any() {
    // The parts turn at different speeds: the 6th call gives head 1, eyes 0, mouth 2, body 0 and
    // hair 6. The whole face comes back after 120 calls.
    int n = ++turn;
    return Json::Object({{"head", n % 5}, {"eyes", n % 6}, {"mouth", n % 4}, {"body", n % 6}, {"hair", n % 8}});
  }

  // The part is what follows "settings/" in the path, or empty without it. An empty part with
  // PATCH saves, "reset" goes back to the saved face, and other parts change the tried one.
  Json Answer(Visit& visit, const std::string& part) {
    Json& kept = visit.player->kept;
    // The face is the one last tried, else the saved one, else the plain one below. A reset skips
    // the first of these.
    Json tried = kept["triedFace"];
    if (tried.IsNull() || part == "reset") tried = kept["savedFace"];
    if (tried.IsNull()) tried = Json::Object({{"first", 0}, {"second", 0}, {"sex", "FEMALE"}, {"avatar", nullptr}});
    long long attempts = kept["faceAttempts"].Int(10);
    if (part.empty() && visit.call.method == "PATCH") {
      if (!visit.body["avatar"].IsNull()) tried.Set("avatar", visit.body["avatar"]);
      kept.Set("savedFace", tried);
    } else if (!part.empty() && part != "reset") {
      // Ten attempts are there at the start, and one is taken for each call with a part other than
      // "reset". Saving and resetting are free, so a player without attempts can still do both.
      if (attempts == 0) throw Refusal(400, "ATTEMPTS_ENDED");
      kept.Set("faceAttempts", --attempts);
      if (part == "avatar") tried.Set("avatar", visit.body["avatar"]);
      if (part == "sex") tried.Set("sex", visit.body["sex"]).Set("avatar", Any());
      // The number just grows and is cut to the list when it is shown: 7 gives 7 % 6 = 1, "Lucky".
      if (part == "first_name") tried.Set("first", tried["first"].Int() + 1);
      if (part == "second_name") tried.Set("second", tried["second"].Int() + 1);
    }
    kept.Set("triedFace", tried);
    static const char* firsts[] = {"Brave", "Lucky", "Quiet", "Golden", "Sleepy", "Swift"};
    static const char* seconds[] = {"Lion", "Comet", "Otter", "Falcon", "Cactus", "Pirate"};
    Json look = Json::Object({{"first_name", firsts[tried["first"].Int() % 6]},
                              {"second_name", seconds[tried["second"].Int() % 6]},
                              {"sex", tried["sex"]},
                              {"avatar", tried["avatar"]},
                              {"user_id", visit.player->userId}});
    // This is read after the save above, so the first save already answers that no setup is
    // needed.
    const bool isNew = kept["savedFace"].IsNull();
    if (part.empty() && !isNew) kept.Set("face", look);  // what others see of him
    return Json::Object({{"need_setup", isNew}, {"attempts", attempts}, {"data", look}});
  }
};

const bool faces = House::Open([](House& house) {
  auto faces = std::make_shared<Faces>();
  for (const char* method : {"POST", "PATCH"}) {
    std::string route = std::string(method) + " /api/v2/profile/settings";
    house.Answer(route, [faces](Visit& visit) { return faces->Answer(visit, ""); });
    house.Answer(route + "/*", [faces](Visit& visit) { return faces->Answer(visit, visit.stars[0]); });
  }
});

}  // namespace
}  // namespace standin
