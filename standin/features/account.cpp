#include "engine/base/Text.h"
#include "standin/House.h"

namespace standin {
namespace {

// Who has an account here, and how he gets in. One player is known from the start: 375291234567, or player@example.org
// with the password lion2026. Every other number belongs to somebody new.
struct Desk {
  struct Account {
    Player* player;
    std::string phone, email, password;
    bool isActive = true;
  };

  House& house;
  std::deque<Account> accounts;
  std::pair<std::string, std::string> newPassword;  // until its code is entered

  Account& Add(const std::string& phone, const std::string& email, const std::string& password) {
    accounts.push_back({&house.accounts.Member(phone), phone, email, password});
    Tell(accounts.back());
    return accounts.back();
  }
  static void Tell(const Account& account) {
    account.player->kept.Set("phone", account.phone).Set("email", account.email);
  }
  Account* Find(const std::function<bool(const Account&)>& isHis) {
    if (accounts.empty()) Add("375291234567", "player@example.org", "lion2026");
    auto found = std::ranges::find_if(accounts, isHis);
    return found == accounts.end() ? nullptr : &*found;
  }
  // Tests sign people in by short names: those have an account at once.
  Account* ByPhone(const std::string& phone) {
    Account* known = Find([&](const Account& one) { return phone.empty() || one.phone == phone; });
    return known || phone.size() > 8 ? known : &Add(phone, "", "");
  }
  Account* ByEmail(const std::string& email) {
    auto isHis = [&](const Account& one) { return !email.empty() && engine::SameIgnoringCase(one.email, email); };
    return Find(isHis);
  }
  Account* Of(const Visit& visit) {
    return Find([&](const Account& one) { return one.player == visit.player; });
  }
  void Check(const std::string& code) const {  // and leaves it for the next step
    if (code.empty() || code != house.sessions.SentCode()) throw Refusal(400, "INVALID_CODE");
  }

  Json Login(Visit& visit) {
    Check(visit.body["code"].Text());
    Account* account = ByPhone(visit.body["phone"].Text());
    if (!account) throw Refusal(404, "PHONE_NOT_EXISTS");
    if (!account->isActive) throw Refusal(400, "INACTIVE_USER");
    house.sessions.CheckCode(visit.body["code"].Text());
    return house.sessions.SignIn(*account->player);
  }

  // LION is a promo code that brings 10.00.
  Json Register(Visit& visit) {
    std::string phone = visit.body["phone"].Text(), promoCode = engine::Upper(visit.body["promoCode"].Text());
    Check(visit.body["code"].Text());
    if (ByPhone(phone)) throw Refusal(400, "PHONE_USED_ERROR");
    if (!promoCode.empty() && promoCode != "LION") throw Refusal(400, "PROMO_CODE_NOT_FOUND");
    house.sessions.CheckCode(visit.body["code"].Text());
    Player& player = *Add(phone, "", "").player;
    player.balance = promoCode.empty() ? 0 : house.market.Sum(1000);
    return house.sessions.SignIn(player);
  }

  Json LoginByEmail(Visit& visit) {
    Account* account = ByEmail(visit.body["email"].Text());
    if (!account) throw Refusal(400, "EMAIL_NOT_EXISTS");
    std::string password = visit.body["password"].Text();
    if (password.empty() || account->password != password) throw Refusal(400, "WRONG_PASSWORD");
    if (!account->isActive) throw Refusal(400, "INACTIVE_USER");
    return house.sessions.SignIn(*account->player);
  }

  Json ResetPassword(Visit& visit) {
    if (!ByEmail(visit.body["email"].Text())) throw Refusal(400, "EMAIL_NOT_EXISTS");
    newPassword = {visit.body["email"].Text(), visit.body["password"].Text()};
    return SendCode(visit);
  }
  Json ConfirmPassword(Visit& visit) {
    house.sessions.CheckCode(visit.body["code"].Text());
    if (Account* account = ByEmail(newPassword.first)) account->password = newPassword.second;
    return Json::Object();
  }
  Json ChangePassword(Visit& visit) {
    Account* account = Of(visit);
    if (!account || account->password != visit.body["oldPassword"].Text()) throw Refusal(400, "WRONG_PASSWORD");
    account->password = visit.body["newPassword"].Text();
    return house.sessions.SignIn(*visit.player);
  }

  Json Deactivate(Visit& visit) {
    if (Account* account = Of(visit)) account->isActive = false;
    return Json::Object();
  }
  Json Reactivate(Visit& visit) {
    Account* account = ByPhone(visit.body["phone"].Text());
    if (!account) throw Refusal(404, "PHONE_NOT_EXISTS");
    house.sessions.CheckCode(visit.body["code"].Text());
    account->isActive = true;
    return house.sessions.SignIn(*account->player);
  }

  Json SendEmailCode(Visit& visit) {
    if (ByEmail(visit.body["email"].Text())) throw Refusal(400, "EMAIL_USED_ERROR");
    return SendCode(visit);
  }
  Json UpdateEmail(Visit& visit) {
    Account* account = Of(visit);
    if (!account || ByEmail(visit.body["email"].Text())) throw Refusal(400, "EMAIL_USED_ERROR");
    house.sessions.CheckCode(visit.body["code"].Text());
    account->email = visit.body["email"].Text();
    Tell(*account);
    return Json::Object();
  }

  // Where the assistant writes: an address of another player is refused.
  Json ConfirmAssistant(Visit& visit) {
    house.sessions.CheckCode(visit.body["code"].Text());
    return Json::Object();
  }
  Json RegisterAssistant(Visit& visit) {
    const Account* owner = ByEmail(visit.body["email"].Text());
    if (owner && owner->player != visit.player) throw Refusal(400, "EMAIL_USED_ERROR");
    return SendCode(visit);
  }

  Json SendCode(Visit&) {
    house.Log("The code sent to the phone is " + house.sessions.SendCode());
    return Json::Object();
  }
};

const bool desk = House::Open([](House& house) {
  auto desk = std::make_shared<Desk>(house);
  auto answer = [&](const char* path, Json (Desk::*said)(Visit&)) {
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

// What the profile calls a subscription is the same consent as in the settings.
const bool subscriptions = House::Open([](House& house) {
  for (auto [name, type] : {std::pair("sms", "SMS"), {"email", "EMAIL"}}) {
    auto find = [type](Json& agreements) {
      return std::ranges::find(agreements.Items(), type, [](const Json& one) { return one["type"].Text(); });
    };
    house.Value(std::string(name) + "Subscription", [find](const Player& player) {
      Json agreements = player.kept["agreements"];
      auto own = find(agreements);
      return Json(own != agreements.Items().end() && (*own)["value"].Bool());
    });
    house.Answer("POST /api/v2/profile/" + std::string(name) + "Subscription", [find, type](Visit& visit) {
      Json& agreements = visit.player->kept.At("agreements");
      if (auto own = find(agreements); own != agreements.Items().end()) agreements.Items().erase(own);
      agreements.Add(Json::Object({{"type", type}, {"value", visit.body["subscribe"].Bool()}}));
      return Json::Object();
    });
  }
});

// How players show themselves to others. What is tried on counts against ten changes; a save makes it real.
struct Faces {
  struct Look {
    size_t first = 0, second = 0;
    std::string sex = "FEMALE";
    Json avatar;
  };
  struct Face {
    Look real, tried;
    int attempts = 10;
    bool isNew = true;
  };
  std::map<int, Face> faces;
  int turn = 0;

  Json Any() {
    int n = ++turn;
    return Json::Object({{"head", n % 5}, {"eyes", n % 6}, {"mouth", n % 4}, {"body", n % 6}, {"hair", n % 8}});
  }

  Json Answer(Visit& visit, const std::string& part) {
    Face& face = faces[visit.player->userId];
    if (part == "reset") {
      face.tried = face.real;
    } else if (part.empty() && visit.call.method == "PATCH") {
      if (!visit.body["avatar"].IsNull()) face.tried.avatar = visit.body["avatar"];
      face.real = face.tried;
      face.isNew = false;
    } else if (!part.empty()) {
      if (face.attempts == 0) throw Refusal(400, "ATTEMPTS_ENDED");
      --face.attempts;
      if (part == "avatar") face.tried.avatar = visit.body["avatar"];
      if (part == "sex") {
        face.tried.sex = visit.body["sex"].Text();
        face.tried.avatar = Any();
      }
      if (part == "first_name") ++face.tried.first;
      if (part == "second_name") ++face.tried.second;
    }
    static const char* firsts[] = {"Brave", "Lucky", "Quiet", "Golden", "Sleepy", "Swift"};
    static const char* seconds[] = {"Lion", "Comet", "Otter", "Falcon", "Cactus", "Pirate"};
    Json look = Json::Object({{"first_name", firsts[face.tried.first % 6]},
                              {"second_name", seconds[face.tried.second % 6]},
                              {"sex", face.tried.sex},
                              {"avatar", face.tried.avatar},
                              {"user_id", visit.player->userId}});
    if (part.empty() && !face.isNew) visit.player->kept.Set("face", look);  // what others see of him
    return Json::Object({{"need_setup", face.isNew}, {"attempts", face.attempts}, {"data", look}});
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
