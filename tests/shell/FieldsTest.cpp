#include <gtest/gtest.h>

#include "core/market/InfoMQContainer.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "engine/device/Clipboard.h"
#include "engine/ui/ScreenKeyboard.h"
#include "engine/ui/Touch.h"
#include "features/payments/withdraw/PayOutErip.h"
#include "shell/fields/ValidatedField.h"
#include "support/BuildObject.h"
#include "support/Clock.h"

using namespace shell;

namespace {

// A line that is written key by key.
struct Fields : testing::Test {
  World world;
  std::string Typed(const std::string& component, std::initializer_list<const char*> keys, int limit = 0) {
    Object* object = BuildObject(R"([{"is": "Image"}, {"is": "InputField", "limit": )" + std::to_string(limit) + "}, " +
                                 component + "]");
    world.Step(0);
    object->Get<InputField>()->Activate();
    for (const char* key : keys) {
      if (*key == '<') Touch::Current().KeyDown({"Backspace"});
      else Touch::Current().Type(key);
      world.Step(0.01f);
    }
    return object->Get<InputField>()->GetText();
  }
  // What stands in a line of this kind, or of a bank's form, after he has done that.
  static std::string Write(const std::string& kind, std::string_view does) {
    Object* object = nullptr;
    const std::map<std::string, const char*> own{
        {"phone", R"({"is": "InputField"}, {"is": "PhoneField", "input": ":InputField"})"},
        {"date", R"({"is": "InputField"}, {"is": "DateInputFormatterText"})"},
        {"password", R"({"is": "InputField", "content": "password"})"}};
    if (own.contains(kind)) {
      object = BuildObject(std::string(R"([{"is": "Image"}, )") + own.at(kind) + "]");
    } else {
      auto* line = Template("features/payments/EripLine").Build<features::payments::EripInputLine>(nullptr);
      auto wanted = Default<features::payments::EripBankInputField>();
      wanted.Type = kind;
      line->Init(wanted);
      object = line->GetBelow<InputField>()->Host();
    }
    World& world = World::Current();
    Touch& touch = Touch::Current();
    auto* field = object->Get<InputField>();
    bool isWrong = false;
    field->Misfit.Subscribe(&world, [&] { isWrong = true; });
    world.Step(0.01f);
    field->Activate();
    while (!does.empty()) {
      const size_t end = does.front() == '{' ? does.find('}') : does.front() == '[' ? does.find(']') : 0;
      const std::string inside(does.substr(1, end ? end - 1 : 0));
      size_t taken = end + 1;
      if (does.front() == '{') {
        field->Activate();  // a whole date has closed it
        field->SetCaret(std::stoi(inside));
      } else if (does.front() == '[') {
        WriteClipboard(inside);
        touch.KeyDown({.key = "V", .control = true});
        touch.KeyUp("V");
      } else if (does.front() == '<') {
        touch.KeyDown({"Backspace"});
        touch.KeyUp("Backspace");
      } else {
        const std::string letter = Substring(does, 0, 1);
        touch.Type(letter);
        taken = letter.size();
      }
      does.remove_prefix(taken);
      world.Step(0.01f);
    }
    return field->GetText() + (isWrong ? " wrong" : "");
  }
  static void UseNigeria() {
    auto market = std::make_shared<core::InfoMQContainer>();
    market->typeServer = core::ServerType::Custom;
    market->customPort = "localhost";
    core::InfoMQContainer::Use(market);
  }
  bool IsValid(const char* kind, const char* text) {
    Object* object =
        BuildObject(std::string(R"([{"is": "InputField"}, {"is": ")") + kind + R"(", "input": ":InputField"}])");
    object->Get<InputField>()->SetText(text);
    return object->Get<ValidatedField>()->IsValid();
  }
};

}  // namespace

TEST_F(Fields, KnowWhatWillDo) {
  for (const char* good : {"a@b.by", "Ivan_P-1+x.y@mail.some-host.info"})
    EXPECT_TRUE(IsValid("EmailField", good)) << good;
  for (const char* bad : {"", "a@b", "a@b.c", "a@b.museum", "a b@c.by", "a@b@c.by", "@b.by", "a@.by"})
    EXPECT_FALSE(IsValid("EmailField", bad)) << bad;
  EXPECT_TRUE(IsValid("PasswordField", "lion26"));
  for (const char* bad : {"lions", "lionsss", "1234567", "lion 26", "лев2026", "lion_26"})
    EXPECT_FALSE(IsValid("PasswordField", bad)) << bad;
}

TEST_F(Fields, GiveWhatIsWrittenItsForm) {
  Clock clock([] { return DateTime(2026, 12, 23); });
  const char* expiry = R"({"is": "CardExpiryDateInputFormatterTMP"})";
  EXPECT_EQ(Typed(expiry, {"1", "2", "2", "9"}), "12/29");
  EXPECT_EQ(Typed(expiry, {"1", "3"}), "1");               // no month
  EXPECT_EQ(Typed(expiry, {"1", "2", "2", "5"}), "12/2");  // over
  EXPECT_EQ(Typed(expiry, {"1", "2", "2", "<", "<"}), "12");
  const char* date = R"({"is": "DateInputFormatterText"})";
  EXPECT_EQ(Typed(date, {"1", "/", "2", "/", "1990"}), "01/02/1990");
  EXPECT_EQ(Typed(date, {"3", "2", "1", "1", "3", "2", "1", "8", "9", "9"}), "31/12/189");
  const char* card = R"({"is": "First6Last5InputFormatterTMP"})";
  EXPECT_EQ(Typed(card, {"1234", "5"}), "1234 5");
  EXPECT_EQ(Typed(card, {"12345678901"}), "1234 56 – 7 8901");
  EXPECT_EQ(Typed(R"({"is": "IbanInputFormatterTMP"})", {"by13nbrb", "36"}, 34), "BY13 NBRB 36");
  EXPECT_EQ(Typed(R"({"is": "IbanInputFormatterTMP", "onlyDigits": true})", {"by13nbrb", "36"}, 34), "1336");
}

// "<" deletes, "{6}" puts the caret behind six characters, "[...]" is pasted.
TEST_F(Fields, KeepWhatHeWritesWhereHeWritesIt) {
  const char *phone = "phone", *date = "date";
  const struct {
    const char *kind, *does, *stands;
    bool isNigeria = false;
  } cases[] = {{phone, "291", "(29) 1"},
               {phone, "2912<<", "(29"},
               {phone, "2912345678", "(29) 123 45 67"},
               {phone, "291234567{6}<7", "(29) 723 45 67"},
               {phone, "291234567{9}<", "(29) 124 56 7"},
               {phone, "291234567[+375 33 765-43-21]", "(33) 765 43 21"},
               {phone, "[+375 29]1", "(29) 1"},
               {phone, "291234567[+48 601 234 567]", " wrong"},
               {phone, "291234567[no number]", " wrong"},
               {phone, "+375291112233", "(29) 111 22 33"},
               {phone, "8 029 111-22-33", "(29) 111 22 33"},
               {phone, "2937511{3}<<33", "(33) 375 11"},
               {phone, "08031234567{4}<9", "08091234567", true},
               {phone, "+234 803 123 4567", "08031234567", true},
               {phone, "002340803 123 4567", "08031234567", true},
               {phone, "[+234 803 123 4567]", "08031234567", true},
               {"PHONE", "291234567{6}<7", "(29) 723 45 67"},
               {"PHONE", "291234567[+375 33 765-43-21]", "(33) 765 43 21"},
               {"IBAN", "by13nbrb{2}<x", "BX13 NBRB"},
               {"IBAN", "ВАКb1", "B1"},
               {"IBAN", "b[BY13\u00A0NBRB\u00A03600\u00A09000\u00A00000\u00A02Z00\u00A0AB00]",
                "BY13 NBRB 3600 9000 0000 2Z00 AB00"},
               {"IBAN", "[BY13NBRB3600900000002Z00AB00]{4}7", "BY13 NBRB 3600 9000 0000 2Z00 AB00"},
               {"IBAN", "[IVANOV IBAN: BY13NBRB3600900000002Z00AB00 BIC]", "BY13 NBRB 3600 9000 0000 2Z00 AB00"},
               {"IBAN", "[BY13NBRB3600900000002Z00AB00][BY86AKBB1010]", " wrong"},
               {"CARD_LAST", "[4255 1901 2345 6789]", " wrong"},
               {"CARD_LAST", "12345", "1234"},
               {"CARD_EXPIRY", "0529{1}<1", "15/29"},
               {"CARD_EXPIRY", "5/29", "05/29"},
               {"BIRTHDAY", "1.2.1990", "01/02/1990"},
               {"BIRTHDAY", "[1.12.1990]{5}<<11", "01/11/1990"},
               {"PAYMENT_NUMBER", "[1234\u00A05678\u200B]", "1234 5678"},
               {"CONTRACT", "ab-1{2}c", "abc-1"},
               {date, "05051990{5}<<11", "05/11/1990"},
               {"password", "[lion26 ]", "lion26"},
               {date, "5/5/", "05/05/"},
               {date, "1.2.1990", "01/02/1990"},
               {date, "05051990{5}<<1/", "05/01/1990"}};
  for (const auto& one : cases) {
    SCOPED_TRACE(std::string(one.kind) + " " + one.does);
    if (one.isNigeria) UseNigeria();
    EXPECT_EQ(Write(one.kind, one.does), one.stands);
    core::InfoMQContainer::Use(nullptr);
  }
}

TEST_F(Fields, StayAboveThePhonesKeyboard) {
  struct Keyboard : ScreenKeyboard {
    bool shown = false;
    void Open(const std::string&, KeyboardType, bool) override { shown = true; }
    void Close() override { shown = false; }
    bool IsVisible() const override { return shown; }
  };
  ScreenKeyboard::Use(std::make_shared<Keyboard>());
  Object* scene = Template::FromJson(*Json::Parse(R"({"name": "Scene", "children": [
    {"name": "Screen", "components": [{"is": "Canvas"}], "children": [
    {"name": "Form", "rect": {"size": 400}, "components": [{"is": "ShiftableContainerMobileInput", "inputFieldTopOffset": 0.25}], "children": [
      {"name": "Line", "rect": {"position": [0, -150], "size": [300, 40]}, "components": [{"is": "Image"}, {"is": "InputField"}]}]}]}]})"))
                      .Build(nullptr);
  Object* screen = scene->Child("Screen");
  screen->SetRootArea({1280, 720});
  world.Step(0.01f);
  Object* line = screen->Child("Form/Line");
  float before = line->WorldCenter().y;
  line->Get<InputField>()->Activate();
  world.Step(0.01f);
  float bottom = screen->World()(screen->LocalArea().min).y;
  EXPECT_NEAR(line->WorldCenter().y, bottom + 720 * 0.75f, 1);
  Touch::Current().Select(nullptr);
  world.Step(0.01f);
  EXPECT_NEAR(line->WorldCenter().y, before, 0.01f);
  ScreenKeyboard::Use(nullptr);
}
