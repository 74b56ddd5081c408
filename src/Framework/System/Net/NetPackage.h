// A message that knows how it is packed, and what to do with itself once it has arrived.
//
// Requests and their replies are declared once, with their number, their base and their fields:
//
//   struct CRank : CMsgBase { static inline std::string sid = "201"; std::string type, score; };
//   struct SRank : PJsonRet { std::vector<Ref<RankData>> ranks; void Handle() override; };
//   MEMBERS(CRank, CMsgBase, sid, type, score)
//   MEMBERS(SRank, PJsonRet, ranks)
//
// The names pair them: the answer to CRank is an SRank.
#pragma once
#include "Framework/System/Net/NetPacking.h"

class NetPackage : public Object {
 public:
  void Send();  // over the game's link
  virtual void Handle() {}
  virtual NetPacking* GetNetPacking() const { return nullptr; }
  virtual std::string Pack() { return GetNetPacking()->Pack(this); }

  // What the link does with a request.
  virtual std::string AnswerName() const { return ""; }  // of the message that answers it; none is due without it
  virtual bool OnlyReads() const { return false; }       // may be asked twice, when the link breaks in between
  virtual bool Quiet() const { return false; }           // nobody sits and waits
};

// One JSON object.
class PJson : public NetPackage {
 public:
  std::string _id;  // of a request: its class's `sid`
  NetPacking* GetNetPacking() const override { return NetPackingJson::Instance(); }
  std::string Pack() override;
  std::string AnswerName() const override;
};

class PJsonRet : public PJson {
 public:
  int code = 0;  // ResultCode; 0 for success
  std::string err;
  std::string AnswerName() const override { return ""; }
  virtual void OnLost() {}  // instead of Handle, on an empty reply: there will be no answer
};

// What the server answers. Each has a text for the player: 105000 plus the number.
enum ResultCode {
  OK = 0,
  SERVER_ERROR = 1,
  TOKEN_ERROR = 2,
  NO_PERMISSION = 3,
  ACC_REG_DEV_LIMIT = 101,
  ACC_PWD_ERROR = 102,
  ACC_VERSION_LIMIT = 103,
  ACC_PLATFORM_LIMIT = 104,
  ACC_NAME_INVALID = 105,
  ACC_RID_INVALID = 106,
  ACC_REC_NO_TIMES = 108,
  ACC_LOGIN_PLATFORM_FAIL = 109,
  EX_ID_INVALID = 201,
  EX_ID_USED = 202,
  ACT_DAY_LIMIT = 301,
  ACT_DEV_LIMIT = 302,
  PAY_INFO_NOT_FOUND = 401,
  PAY_PRODUCT_ID_WRONG = 402,
  PAY_ALREADY_HANDLED = 403,
  PAY_VERIFY_INVALID = 404,
  PAY_VERIFYING = 405,
  EMAIL_ROLE_INVALID = 501,
  EMAIL_NOT_FOUND = 502,
  EMAIL_CANNOT_GET = 503,
  EMAIL_REMOVE_ERROR = 504,
  PVP_REG_TIME_LIMIT = 801,
  PVP_FIGHT_SAME_DEV = 802,
  PVP_FIGHT_END_INVALID = 803,
  SHOP_DIAM_NOT_ENOUGH = 901,
  ACH_BONUS_LIMIT = 1001,
};
