#pragma once
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace models {

// What a player may agree to. The two SHARE kinds belong to forms only: the casino has no field for them.
NAMED_ENUM(TypeAgreement, PUBLIC_CONTRACT = 0, SMS = 1, PUSH = 2, EMAIL = 3, INVITE = 4, INTERVIEW_VIDEO = 5,
           INTERVIEW_VIDEO_SHARE = 6, INTERVIEW_PHONE = 7, INTERVIEW_PHONE_SHARE = 8, VIP_USER_REGISTRATION = 9,
           MARKETING_RESEARCH = 10)

struct PersonalAgreement {
  std::string type = field("type");  // the name of its field
  bool value = field("value");
};

struct PersonalBonuses {
  std::string BonusName = field("name");
  int Count = field("count");
};

// Everything that a player agreed to. It is sent back as a whole, so change only what the casino sent before.
class PersonalData {
 public:
  PersonalData();  // without agreements in the answer: each kind there is, not given

  static std::string GetFieldNameFromTypeAgreement(TypeAgreement type);                         // empty without one
  static std::optional<TypeAgreement> GetTypeAgreementFromRequestField(std::string_view text);  // named anywhere in it

  static std::span<const TypeAgreement> GetRequestsTypeAgreements();  // those that the casino has a field for

  bool GetAgreementValue(TypeAgreement type) const;                      // false when nothing is known of it
  bool CheckAgreements(std::span<const TypeAgreement> types) const;      // all of them are given
  std::optional<std::vector<TypeAgreement>> RequiredAgreements() const;  // that the casino asks for now
  std::span<const PersonalBonuses> BonusesForRequiredAgreements() const;

  void UpdateAgreement(TypeAgreement type, bool value);
  void UpdateAgreementData(std::string jsonData) { data = std::move(jsonData); }
  const std::optional<std::string>& AgreementData() const { return data; }
  Json ToJson() const;

 private:
  std::vector<PersonalAgreement> agreements = field("agreements");
  std::optional<std::vector<PersonalBonuses>> bonusesForRequiredAgreements = maybe("bonusesForRequiredAgreements");
  std::optional<std::vector<std::string>> requiredAgreements = maybe("requiredAgreements");  // names of fields
  std::optional<std::string> data = maybe("data");  // what the player wrote into a form, as JSON
};

// What forms ask for, and the keys under which the answers are sent.
enum class InvitationType { FirstName, LastName, FullName, City, Address, ImageURL, PlusOne, ImageUploadID, BirthDate };
constexpr EnumName<InvitationType> invitationKeys[] = {
    {InvitationType::FirstName, "FIRST_NAME"}, {InvitationType::LastName, "LAST_NAME"},
    {InvitationType::FullName, "FULL_NAME"},   {InvitationType::City, "CITY"},
    {InvitationType::Address, "ADDRESS"},      {InvitationType::ImageURL, "IMAGE_URL"},
    {InvitationType::PlusOne, "PLUS_ONE"},     {InvitationType::ImageUploadID, "IMAGE_UPLOAD_ID"},
    {InvitationType::BirthDate, "BIRTH_DATE"}};
constexpr std::span<const EnumName<InvitationType>> NamesOf(InvitationType) { return invitationKeys; }

}  // namespace models
