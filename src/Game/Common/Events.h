// What the game announces to whoever listens, by Common::Emit, and what each event carries. Handlers take these as
// typed parameters, as many as they need:
//
//   handle(Event::RoleSetThing, {this, &UIShop::OnThing});                      void OnThing(Ref<Role>, Ref<Thing>);
//   handleAbout(place, Event::PlaceName, {this, &UIShop::ShowName});            only what is about this place
//   handleAbout(GameUtil::Player, Event::RoleSetGood, {this, &UIShop::ShowGood});
//
// "none" stands for nothing; an event may carry less than stands here, and the rest then reads as none or 0.
#pragma once

namespace Event {

// --- The session
constexpr const char* GameReset = "game_reset";             // ()
constexpr const char* GameStart = "game_start";             // ()
constexpr const char* GameStop = "game_stop";               // ()
constexpr const char* GameOver = "game_over";               // (string reason)
constexpr const char* GamePause = "game_pause";             // ()
constexpr const char* GameResume = "game_resume";           // ()
constexpr const char* GameReplay = "game_replay";           // ()
constexpr const char* GameNext = "game_next";               // ()
constexpr const char* GameScoreSet = "game_score_set";      // (int64_t score)
constexpr const char* GameScoreAdd = "game_score_add";      // (int64_t amount)
constexpr const char* GamePlayerInit = "game_player_init";  // () the player of a new life is there
constexpr const char* NextRound = "next_round";             // (int round)
constexpr const char* PlaceSet = "place_set";               // (Place) where the player is now
constexpr const char* SaveCurrent = "save_current";         // ()
constexpr const char* UserEdit = "user_edit";               // ()
constexpr const char* UserChange = "user_change";           // ()
constexpr const char* UserRecTimes = "user_rec_times";      // (int times)
constexpr const char* PayMoney = "pay_money";               // (int total) of the account
constexpr const char* GuideEnd = "guide_end";               // (int page)
constexpr const char* TextLink = "text_link";               // (string link, TextCtrl)

// --- People. The role is the first, but for the two of appointments.
constexpr const char* RoleInit = "role_init";                    // (Role)
constexpr const char* RoleRemove = "role_remove";                // (string id, JsonObject row or none)
constexpr const char* RoleSetAge = "role_set_age";               // (Role)
constexpr const char* RoleSetPower = "role_set_power";           // (Role)
constexpr const char* RoleSetPropRatio = "role_set_prop_ratio";  // (Role)
constexpr const char* RoleSetHp = "role_set_hp";                 // (Role)
constexpr const char* RoleSetHpMax = "role_set_hpmax";           // (Role)
constexpr const char* RoleSetSpBefore = "role_set_sp_before";    // (Role, JsonObject) whose "v" a handler may change
constexpr const char* RoleSetSp = "role_set_sp";                 // (Role)
constexpr const char* RoleSetFp = "role_set_fp";                 // (Role)
constexpr const char* RoleSetGood = "role_set_good";             // (Role)
constexpr const char* RoleSetLv = "role_set_lv";                 // (Role, int level)
constexpr const char* RoleSetStar = "role_set_star";             // (Role, int star)
constexpr const char* RoleSetAction = "role_set_action";         // (Role, string id or none) the year's work
constexpr const char* RoleSetAppoint = "role_set_appoint";       // (FightAppoint or none, Role)
constexpr const char* RoleSetAppointTeam = "role_set_appoint_team";  // (none, Role)
constexpr const char* RoleAddTitle = "role_add_title";               // (Role, string id)
constexpr const char* RoleRemoveTitle = "role_rm_title";             // (Role, string id)
constexpr const char* RoleSetTitle = "role_set_title";               // (Role, int kind, string id)
constexpr const char* RoleTalk = "role_talk";                        // (Role, Role player, string line)
constexpr const char* RoleGive = "role_give";                   // (Role giver, Role receiver, vector<ThingGetEntry>)
constexpr const char* RoleRelation = "role_relation";           // (Role, Role other, int kind, bool begun)
constexpr const char* RoleMakeLove = "role_make_love";          // (Role, Role other, Role child or none)
constexpr const char* RoleFeelRelation = "role_feel_relation";  // (RoleFeel)
constexpr const char* PassLv = "pass_lv";                       // (RolePass, int level)

// --- The player's people
constexpr const char* PlayerClass = "player_class";         // (string place, bool joined)
constexpr const char* PlayerTeam = "player_team";           // (string role, bool joined)
constexpr const char* PlayerFeel = "player_feel";           // (RoleFeel) what somebody thinks of the player
constexpr const char* PlayerRelation = "player_relation";   // (RoleFeel)
constexpr const char* PlayerPlayWith = "player_play_with";  // (string role, vector<Thing> learned)

// --- Things. "role_add_thing" comes before and may be refused (Role::addCancelled), "role_set_thing" after.
constexpr const char* RoleAddThing = "role_add_thing";        // (Role, string tid, int count)
constexpr const char* RoleSetThing = "role_set_thing";        // (Role, Thing, int count when some were added)
constexpr const char* RoleRemoveThing = "role_remove_thing";  // (Role, Thing)
constexpr const char* ThingName = "thing_name";               // (Thing)
constexpr const char* ThingIcon = "thing_icon";               // (Thing)
constexpr const char* ThingLv = "thing_lv";                   // (ThingItem, int level)
constexpr const char* ThingStar = "thing_star";               // (ThingItem, int star)
constexpr const char* ThingPot = "thing_pot";                 // (ThingItem, string property, int value)
constexpr const char* ThingUse = "thing_use";                 // (Item)
constexpr const char* ItemProg = "item_prog";                 // (Item)
constexpr const char* Equip = "equip";                        // (Thing) put on or taken off
constexpr const char* EquipUp = "equip_up";                   // (Thing) it is worth more or less than before
constexpr const char* AnotherSkillAtk = "another_skill_atk";  // (SkillSpecial, SkillAtk or none)
constexpr const char* SkillMake = "skill_make";               // (JsonObject row, int kind, int grade)
constexpr const char* SkillRemove = "skill_remove";           // (string tid)
constexpr const char* GiveThing = "give_thing";               // (string key, int count) the answer to "How many?"
constexpr const char* PlayerBuyThing = "player_buy_thing";    // (string tid, int count)
constexpr const char* ShopThing = "shop_thing";               // (string tid, int stock)
constexpr const char* BookParam = "BookButton_eParam";        // (int kinds, int subType, int id, string window)

// --- What one carries of states. The first of these are asked before, and a handler may answer through the state.
constexpr const char* RoleStateProp = "role_state_prop";        // (RoleState, vector<string> effects)
constexpr const char* RoleStateDontAdd = "role_state_dontadd";  // (RoleState, Thing or string tid, int count)
constexpr const char* RoleStateDie = "role_state_die";          // (RoleState)

// --- Fights
constexpr const char* RoleBattle = "role_battle";           // (string leaderA, string leaderB, int winner, BattleInfo)
constexpr const char* RoleAttack = "role_attack";           // (Role, Role target, Thing used, Object left)
constexpr const char* RoleHit = "role_hit";                 // (Role, Role target, int damage)
constexpr const char* RoleFpAdd = "role_fp_add";            // (string role, string target, int amount, BattleItem)
constexpr const char* MustHit = "must_hit";                 // (Role attacker)
constexpr const char* MustCrit = "must_crit";               // (Role attacker)
constexpr const char* BattleItemDie = "battle_item_die";    // (BattleItem)
constexpr const char* BattleInfoDrop = "battle_info_drop";  // (vector<Thing>)
constexpr const char* SkillEffectTrigger = "skill_effect_trigger";  // (SkillEffect, Role)
constexpr const char* LevelWin = "level_win";                       // (string level)

// --- Places
constexpr const char* PlaceAdd = "place_add";                       // (Place)
constexpr const char* PlaceRemoveBefore = "place_remove_before";    // (string place, string destroyer)
constexpr const char* PlaceRemove = "place_remove";                 // (Place)
constexpr const char* PlaceName = "place_name";                     // (Place)
constexpr const char* PlaceSettings = "place_settings";             // (Place)
constexpr const char* PlaceGood = "place_good";                     // (Place)
constexpr const char* PlaceFame = "place_fame";                     // (Place)
constexpr const char* PlacePeople = "place_people";                 // (Place)
constexpr const char* PlacePrestige = "place_prestige";             // (Place, int prestige)
constexpr const char* PlaceLevel = "place_level";                   // (Place)
constexpr const char* PlaceAddRoundRole = "place_add_round_role";   // (Place, Role) who is here this year
constexpr const char* PlaceAddMember = "place_m_add";               // (Place, string role)
constexpr const char* PlaceRemoveMember = "place_m_remove";         // (Place, string role)
constexpr const char* PlacePromote = "place_promote";               // (PlaceMember)
constexpr const char* MemberType = "place_member_type";             // (PlaceMember)
constexpr const char* MemberTypeValue = "place_member_type_value";  // (PlaceMember)
constexpr const char* MemberContri = "place_member_contri";         // (PlaceMember)
constexpr const char* MemberDuty = "place_member_duty";             // (PlaceMember)
constexpr const char* MemberFightLv = "place_member_fight_lv";      // (PlaceMember)
constexpr const char* MemberLead = "place_member_lead";             // (PlaceMember)
constexpr const char* PlaceWork = "place_work";  // (string place, string action) what a year there is spent on
constexpr const char* BuildingPeople = "building_people";       // (Building)
constexpr const char* BuildingMindRole = "building_mind_role";  // (Building, string role or "") who works there
constexpr const char* PlaceLevelSel = "place_level_sel";        // (string level, or "")

// --- Stories, tasks, wanderings, remembrances
constexpr const char* GameEvent = "game_event";             // (string id, JsonObject row, result, GameEvent)
constexpr const char* EventVar = "event_var";               // (string name, value)
constexpr const char* TaskAdd = "task_add";                 // (Task)
constexpr const char* TaskRemove = "task_remove";           // (Task)
constexpr const char* TaskCount = "task_count";             // (Task)
constexpr const char* TaskOver = "task_over";               // (Task)
constexpr const char* TaskGot = "task_got";                 // (Task)
constexpr const char* MapPrac = "map_prac";                 // (int floor) the best so far
constexpr const char* MapObjRemove = "map_obj_remove";      // (MapObject)
constexpr const char* MapTriggerDown = "map_trigger_down";  // ()
constexpr const char* InheritSoul = "inherit_soul";         // (int value)
constexpr const char* InheritWeek = "inhert_week";          // ()
constexpr const char* SoulOver = "soul_over";               // (SoulEntry)

}  // namespace Event
