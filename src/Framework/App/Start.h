// How the program starts: the same for the game, for the driver that plays it without a display, and for tests.
#pragma once
#include <string>

namespace Start {
// Opens the assets, the folder for what the program keeps (empty: the user's usual place), its preferences and the
// window, and launches the application. Not `visible`, it draws into memory. False, with the reason in the log, when it
// cannot.
bool Open(bool visible, const std::string& data = "");
// Ends every component, writes what is still to be written and closes the window.
void Close();
}  // namespace Start
