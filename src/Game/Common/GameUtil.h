// Helpers that the whole game shares: numbers and words as they are shown, common windows and questions, and what
// belongs to no single system.
//
// GameUtil.cpp numbers, texts and icons; GameWindows.cpp windows, tips and questions; GameAccount.cpp login, payment,
// online services; Curing.cpp, Seeking.cpp, StoredFights.cpp what they say.
#pragma once
#include <array>
#include <functional>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Geometry.h"
#include "Game/Entity/BaseObject.h"

class BaseObject;
class GameSmall;
class InputField;
class Role;
class SceneObject;
class Skill;
class Sprite;
class Thing;
class UIDialog;
class ThingGetEntry;
class UIWindow;

namespace GameUtil {
using ResultCallback = GameCallback;  // takes one number

inline const std::string PlayerId = "99998";
inline const std::string SeekThingId = "3414";
constexpr int MaxValue = 2000000000, MinValue = -2000000000;
inline const Ids IconAtlases{"role", "skill", "equip", "item"};
inline const Ids QualityColorNames{"yellow", "cyan", "lime", "red", "orange"};
extern const std::array<Color, 5> TableColors;
extern const std::array<Color, 7> GradeColors;

// The running session, and the player's role in it; none before a game starts.
Found<GameSmall> CurGame();
Found<Role> Player();

// Numbers. With `jitter` what is too large ends a little below the largest int, so that orders stay varied.
int CapToInt(int64_t value, bool jitter);
float Round3(float value);
inline int Sign(int64_t value) { return value > 0 ? 1 : value < 0 ? -1 : 0; }
// Money and counts of things add up with these two: they stop at two thousand million either way, and an amount below 1
// changes nothing. For other sums, of feelings or of properties, ClampToInt(int64_t{a} + b) is enough.
int AddClamp(int a, int b);
int SubClamp(int a, int b);
int AtLeastOne(int64_t value);
int MulClamp(const std::vector<float>& factors);

// The share of a piece of gear that counts before it has a level, by grade.
const std::vector<float>& EquipQualityFactors();

// Words.
std::string BigNumText(int64_t value, int decimals = 1, bool plus = false);  // 12345 is "1.2万", "12.3K"
std::string QualityName(int quality, bool colored = false);
std::string QualityColor(int quality, const std::string& text);
std::string ColorText(int grade, const std::string& text);
Color TableColor(int index);
std::string StarText(int n);
std::string GradeChar(int i);
std::string NamePart(int i);
bool IsPlainName(const std::string& name);
std::string CleanName(const std::string& name);  // another one for a name that is refused

// "3001-2;2005-1". What is named twice counts together.
std::string JoinCounts(const std::vector<Ref<ThingGetEntry>>& entries, char separator);
std::string JoinCounts(const OrderedMap<int>& counts, char separator);
OrderedMap<int> ParseCounts(const std::string& text, char separator);
std::string MoreOfEach(const std::string& a, const std::string& b);  // two accounts of the same: what one lacks, too

// Pictures.
Ref<Sprite> GetSprite(const std::string& name, const std::string& atlas, const std::string& folder);
Ref<Sprite> HeadIcon(const std::string& name);
Ref<Sprite> NamedIcon(const std::string& icon, std::string_view name);  // of whoever goes by somebody else's icon

// Tables.
void LoadTable(const std::string& name, GameCallback callback);
// For editors of test versions: packs a table for this program.
void EncodeTable(const std::string& name, const std::string& json);

// Windows. A link is "ui/NAME/PARAMETER" or a web address.
void OpenLink(const std::string& link);
Found<UIWindow> ShowWindow(const std::string& name, const std::string& parameter = "");
void OpenPay();
void OpenShop();
void OpenBuyDialog(const std::string& thingId);
void ShowRoleAction(int index);
void OpenMakeFp();
void OpenFpOrShop();
void ShowHelp(int lesson);
// The player picks one of these; `then` gets it, and is not called for none.
void ChooseThing(const std::vector<Ref<Thing>>& offered, GameCallback then);
void ChooseRole(const std::vector<Ref<Role>>& offered, GameCallback then);
// A great moment, alone on the screen (EventLog::Moment). False when it can't be shown.
bool ShowMoment(const std::string& seal, const std::string& sentence, const std::string& figures, GameCallback then);
// A name for somebody or something new: what it is called now is marked, so that typing replaces it.
void AskName(BaseObject* named, const std::string& question);
// A question of the story, not yet filled with its title. The answer's number is EventLog::CurrentChoice then.
Found<UIDialog> AskChoice(const std::vector<std::string>& answers, GameCallback then);
// One of these, or none: a touch beside it and Escape leave it. `then` gets the number of the entry.
void ShowMenu(const std::string& title, const std::string& text, const std::vector<std::string>& entries,
              GameCallback then);
void ConfirmStayRound(const std::string& why);  // in the wood: what is lacking, and whether the year is to end
// The year at this place, after a question when it may be the last.
void SpendYear(const std::string& placeId);
// Somebody's window, which asks for a fight and says what effort it takes.
void MeetOnTheWay(const Ref<Role>& who, int64_t price, GameCallback fight);
void AskRoleStar();

// Tips and lines.
void TipNotEnough();
void TipLackThing();
void TipBadName();
void TipEmptyInput();
void TipNoSubmitRight();
void LogWarn(const std::string& text);
void CheckNameInput(InputField* field, const std::string& text);
std::string TypedName(const std::string& text);  // cut to what has room; empty, with a tip, when it won't do
bool CheckInputNotEmpty(InputField* field);

// Account. Without a server none of this asks or waits.
void EnsureLogin(ResultCallback callback);
void EnsureRealName(GameCallback callback);
void CheckLoginVerified(ResultCallback callback = nullptr);
void LoginAccount();
void OpenRankNet();
void OpenRankScore();
void OpenEmail();
void OpenSoul();
void OpenPvp();
void RequestAdsAfterLogin();
void RequestExchange(const std::string& id);
void RequestAchievements();
void ShopBuy(const std::string& productId);
int ProductIndex(const std::string& productId);
void Buy(const std::string& productId);
void Buy(int index);
void Restore(const std::string& productId);
void Restore(int index);
void CheckPayLimit(int amount, GameCallback callback);
void Share(const std::string& text, ResultCallback callback);

// Prices in the game.
bool CanAfford(int64_t have, int64_t cost);  // nothing is for free
void CheckMoneyOrPay();

// The player.
Ref<JsonObject> PlayerSummary();
void CurePlayer(bool ask);
void DeleteSkill(Skill* skill, GameCallback callback = nullptr);  // one that was made
float PlayGainFactor();

// What a power is worth.
float TitlePower(int power, bool withFactor);
int TitleLayer(int power);

// Fights between stored players.
void StartRecordFight(const std::string& recordA, const std::string& recordB, const std::string& nameB,
                      const std::string& iconB, ResultCallback callback, int kind);
Ref<Role> MakeRecordRole(const std::string& record, const std::string& name, const std::string& icon);

// Lists of things, and who has one. Below 0 puts `a` first.
int CompareThings(Thing* a, Thing* b);
Rows FindRolesWithThing(const std::string& thingId, int order);
Rows FindRolesWithThing(const Ids& anyOf, int order);

// Asking where somebody is, for a fee.
enum class SeekResult { OK, UseMax, RoleFail };
std::string SeekBlockText(const std::string& roleId);
SeekResult SeekRole(Role* payer, const std::string& roleId, bool quiet);
void SeekFirstRole(const Ids& roleIds);
void AskSeekName(const std::string& roleId, const std::string& title);
void BringRole(const std::string& roleId, const std::string& title, const std::string& name);
}  // namespace GameUtil
