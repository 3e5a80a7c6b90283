/*
 * Extends the consent form with a name and a town. Every change cleans both fields and judges the
 * send button anew; on sending, the trimmed texts become the answers.
 */
#include "features/account/agreements/PersonalDataInvitationInApp.h"

#include "engine/base/Text.h"

namespace features::account {
namespace {

const Component::Known<PersonalDataInvitationInApp> known;

constexpr size_t MaxSizeString = 37;

// The casino writes invitations in Cyrillic.
bool IsOfAName(char32_t letter) {
  // Both forms of ё lie outside the ranges а–я and А–Я in Unicode, so they are named apart.
  return (letter >= U'а' && letter <= U'я') || (letter >= U'А' && letter <= U'Я') || letter == U'ё' || letter == U'Ё' ||
         letter == U'-' || letter == U' ';
}

bool IsName(const InvitationDataTextPair& pair) {
  // The length counts untrimmed text: 36 letters and two spaces make 38 and are refused, as are
  // spaces alone.
  return !Trim(pair.textField->GetText()).empty() && TextLength(pair.textField->GetText()) <= MaxSizeString;
}

void Clean(InputField& field) {
  std::u32string letters = ToCodePoints(field.GetText());
  // Written back only if something was removed, and silently, or `Changed` would lead straight
  // back here.
  if (std::erase_if(letters, [](char32_t letter) { return !IsOfAName(letter); }))
    field.SetTextSilently(FromCodePoints(letters));
}

}  // namespace

void PersonalDataInvitationInApp::OnCreate() {
  for (const auto& pair : {fullName, city})
    pair.textField->Changed.Subscribe(this, &PersonalDataInvitationInApp::OnWritten);
  PersonalDataInAppField::OnCreate();
}

void PersonalDataInvitationInApp::OnWritten(std::string) {
  for (const auto& pair : {fullName, city}) Clean(*pair.textField);
  CheckSendBtnInteractable();
}

bool PersonalDataInvitationInApp::IsComplete() const { return IsName(fullName) && IsName(city); }

Json PersonalDataInvitationInApp::Answers() const {
  Json answers = Json::Object();
  for (const auto& pair : {fullName, city}) answers.Set(NameOf(pair.type), Trim(pair.textField->GetText()));
  return answers;
}

}  // namespace features::account
