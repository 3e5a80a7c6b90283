/*
 * Fills the profile from a successful, non-empty answer of the profile route and raises
 * ModelUpdated; a reset blanks it without announcing anything.
 */
#include "models/ProfileModel.h"

#include "api/requests/AccountRequests.h"

namespace models {

void ProfileModel::Parse(const ReqEvtArgs& args, const RequestInfo&) {
  if (args.route != AccountRequests::profile || !args.IsSuccessResponse() || !args.parsedContent.Size()) return;
  ProfileData = ReadRecord<models::ProfileData>(args.parsedContent);
  IsLoaded = true;
  ModelUpdated.Raise();
}

void ProfileModel::ResetModel() {
  ProfileData = {};
  IsLoaded = false;
}

}  // namespace models
