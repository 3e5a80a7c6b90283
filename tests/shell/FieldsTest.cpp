#include <gtest/gtest.h>

#include "engine/base/DateTime.h"
#include "engine/device/Clipboard.h"
#include "engine/ui/ScreenKeyboard.h"
#include "engine/ui/Touch.h"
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
  EXPECT_EQ(Typed(date, {"3", "2", "1", "1", "3", "2", "1899"}), "31/12");
  const char* card = R"({"is": "First6Last5InputFormatterTMP"})";
  EXPECT_EQ(Typed(card, {"1234", "5"}), "1234 5");
  EXPECT_EQ(Typed(card, {"12345678901"}), "1234 56 – 7 8901");
  EXPECT_EQ(Typed(R"({"is": "IbanInputFormatterTMP"})", {"by13nbrb", "36"}, 34), "BY13 NBRB 36");
  EXPECT_EQ(Typed(R"({"is": "IbanInputFormatterTMP", "onlyDigits": true})", {"by13nbrb", "36"}, 34), "1336");

  const char* phone = R"({"is": "PhoneField", "input": ":InputField"})";
  EXPECT_EQ(Typed(phone, {"2", "9", "1"}), "(29) 1");
  EXPECT_EQ(Typed(phone, {"291234567", "8"}), "(29) 123 45 67");
  EXPECT_EQ(Typed(phone, {"2912", "<", "<"}), "(29");
}

TEST_F(Fields, StayAboveThePhonesKeyboard) {
  struct Keyboard : ScreenKeyboard {
    bool shown = false;
    void Open(const std::string&, KeyboardType, bool) override { shown = true; }
    void Close() override { shown = false; }
    bool IsVisible() const override { return shown; }
  };
  ScreenKeyboard::Use(std::make_shared<Keyboard>());
  Object* screen = Template::FromJson(*Json::Parse(R"({"name": "Screen", "components": [{"is": "Canvas"}], "children": [
    {"name": "Form", "rect": {"size": 400}, "components": [{"is": "ShiftableContainerMobileInput", "inputFieldTopOffset": 0.25}], "children": [
      {"name": "Line", "rect": {"position": [0, -150], "size": [300, 40]}, "components": [{"is": "Image"}, {"is": "InputField"}]}]}]})"))
                       .Build(nullptr);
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
