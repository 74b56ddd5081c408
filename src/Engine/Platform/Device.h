// The program itself and the machine it runs on.
#pragma once
#include <cstdint>
#include <string>

namespace Device {
std::string AppVersion();
std::string Model();            // "Lenovo ThinkPad X220"
std::string Name();             // what its owner calls it
std::string OperatingSystem();  // "Debian GNU/Linux 12 (bookworm)"

// What the user speaks to the machine; not the language chosen in the game.
enum class Language { Other = 0, Chinese = 6, English = 10, ChineseSimplified = 40, ChineseTraditional = 41 };
Language SystemLanguage();

int64_t AllocatedBytes();

// Shows a page in the user's browser; false when it is no web address. Without a screen it is only noted in the log.
bool OpenAddress(const std::string& url);
// The same for a page that the program is shipped with, "Mods/index.html".
bool OpenShippedPage(const std::string& page);

// Ends the program and starts it anew with the same arguments, once it has put everything away.
void Restart();
}  // namespace Device
