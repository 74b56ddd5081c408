/*
 * Lets a message send itself over the game's link, if there is one, and fills in an empty `_id`
 * just before packing. For a request that name is its `sid`, read by reflection, which is also the
 * name its answer is expected under.
 */
#include "Framework/System/Net/NetPackage.h"

#include "Framework/App/App.h"
#include "Framework/Common/Data/Serialization.h"
#include "Framework/System/Net/NetSystem.h"

MEMBERS(NetPackage, Object)
MEMBERS(PJson, NetPackage, _id)
MEMBERS(PJsonRet, PJson, code, err)

void NetPackage::Send() {
  if (auto net = App::Net()) net->Send(this);
}

std::string PJson::AnswerName() const { return ReflectionUtility::GetFieldValue(Type::Of(this), "sid").ToStr(); }

std::string PJson::Pack() {
  // An `_id` that was set beforehand is kept.
  if (_id.empty()) _id = AnswerName();
  return NetPackage::Pack();
}
