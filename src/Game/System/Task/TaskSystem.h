// The player's tasks, in the order in which they came.
#pragma once
#include "Game/Life/GameSystem.h"

class Task;

class TaskSystem : public GameSystem {
 public:
  static inline Weak<TaskSystem> active;

  // `json` changes targets, count, reward or words of the row.
  Found<Task> AddTask(const std::string& id, bool log, const Ref<JsonObject>& json = nullptr);
  Ref<Task> CreateTask(const std::string& id, const Ref<JsonObject>& json = nullptr);  // not added
  void RemoveTask(const std::string& id, bool log);
  void RemoveTask(Task* task);
  Found<Task> GetTask(const std::string& id);
  bool HadTask(const std::string& id);  // in this life
  std::vector<Ref<Task>> GetTasks(int type, int subType = -1);
  Found<Task> Aim();  // what the player may think of next

  // The task itself calls these.
  void OnTaskOver(Task* task);
  void OnTaskGot(Task* task);

  void _Init() override;
  void _Start() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  void OnAwake() override;
  void OnPlaceRemoved();

  OrderedMap<Ref<Task>> tasks;
};
