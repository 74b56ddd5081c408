// The help book: chapters, and the lessons of the chosen one. It opens at its parameter: chapter × 100 + lesson, both
// counted from 1.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TextCtrl;

class UIHelp : public UIWindow {
 public:
  Weak<ListCtrl> list1, list2;  // chapters, lessons
  Weak<TextCtrl> textContent;

  int Chap() { return chap; }
  void SetChap(int c);
  int Less() { return less; }
  void SetLess(int l);
  void SetLessIndex(int number);  // the lesson with that number
  void OnChapter(int index, Ref<SceneObject> item) { SetChap(index); }
  void OnLesson(int index, Ref<SceneObject> item) { SetLess(index); }
  void OnHrefClick(const std::string& link);

  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  struct Lesson {
    std::string name, content;
    int number;
  };
  struct Chapter {
    std::string name;
    std::vector<Lesson> lessons;
  };
  static void Mark(ListCtrl* list, int index);

  std::vector<Chapter> chapters;
  int chap = -1, less = -1;
};
