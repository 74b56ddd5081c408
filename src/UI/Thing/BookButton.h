// Opens the book of what its page shows. Pages say by "BookButton_eParam" what that is; a button listens to pages of
// its kind of things, and to the one that calls it by its name.
#pragma once
#include "Framework/App/BaseScript.h"

class BookButton : public BaseScript {
 public:
  // Set in the template.
  int type = 0;  // kinds of things
  int subType = -1, id = -1;
  std::string uid;

  void ShowBook();

 protected:
  void OnAwake() override;

 private:
  void OnParam(Args& args);
};
