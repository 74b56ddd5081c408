// Asks once in a life. The answer is a variable of the story, and so is saved with the life.
export function askForOil() {
  if (_v("lamps.oil") !== "0") return;
  const wick = _s("lamps.1");
  EventLog.Choice(_s("lamps.8"), wick, [_s("lamps.9"), _s("lamps.10")], () => {
    const carried = EventLog.CurrentChoice === 0;
    _v("lamps.oil", carried ? "carried" : "dark");
    if (!carried) return;
    _r().thing("lamps.3901-3");
    EventLog.Good(_s("lamps.11"), wick);
  });
}
