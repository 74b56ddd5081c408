// A skill that one carries and has brought far is noticed: whoever is there has something to say, and it is no praise.
#pragma once

class Skill;

namespace Mastery {
// After it rose from a level.
void Notice(Skill& skill, int before);
}  // namespace Mastery
