#!/usr/bin/env bash
# Installs the game and plays it in a virtual display, by keys and clicks that the window system sends: from
# the title through the opening of a new run, a quick save and the way out; then twice more, to load that
# save, until a signal ends it, and until its display is gone.
# It goes on when the game's log tells that a key or a click has had its effect, however long that takes.
#
#     xvfb-run -a RealWindow.sh CMAKE BUILD_FOLDER OWN_FOLDER
set -eu -o pipefail
cmake=$1 build=$2 own=$3

# Nothing of the player's is within reach: no saves, no desktop, no loudspeakers.
rm -rf "$own/game" "$own/home"
mkdir -p "$own/home"
unset WAYLAND_DISPLAY XMODIFIERS XDG_DATA_HOME XDG_CONFIG_HOME XDG_CACHE_HOME
export HOME=$own/home DBUS_SESSION_BUS_ADDRESS=disabled: ALSOFT_DRIVERS=null
export SDL_VIDEODRIVER=x11 SDL_RENDER_DRIVER=software
log=$HOME/.local/share/dengying/log.txt
slot=$HOME/.local/share/dengying/UserData/Save/archive_0
game=
trap '[ -z "$game" ] || kill -KILL "$game" 2>/dev/null' EXIT

Fail()
{
    echo "FAILED: $1. The log ends:"
    tail -n 30 "$log"
    exit 1
}

Said() { grep -qsF -- "$1" "$log"; }
Steps() { grep -cF 'keys on: ' "$log" || true; }
StepsBeyond() { [ "$(Steps)" -gt "$1" ]; }
KeysAreOn() { [ "$(sed -n 's/.*keys on: //p' "$log" | tail -n 1)" = "$1" ]; }
HasEnded() { ! kill -0 "$game" 2>/dev/null; }

# Until HANDS COMMAND...: does what the hands are to do, if anything, over and over until the command
# succeeds. The limit is only there so that a hanging game ends the test with a message that says what was
# waited for.
Until()
{
    local hands=$1 limit=$((SECONDS + 600))
    shift
    until "$@"; do
        if HasEnded; then "$@" && return; Fail "the game ended before: $*"; fi
        [ "$SECONDS" -lt "$limit" ] || Fail "waited in vain for: $*"
        [ -z "$hands" ] || xdotool $hands
        sleep 0.1
    done
}

# One arrow at a time: two that arrive within a frame count as one.
Step()
{
    local before
    before=$(Steps)
    xdotool key "$1"
    Until "" StepsBeyond "$before"
}

WalkDownTo()
{
    for _ in {1..20}; do
        Step Down
        if KeysAreOn "$1"; then return; fi
    done
    Fail "the keys never came to $1"
}

Start()
{
    rm -f "$log"
    (cd "$HOME" && exec "$own/game/bin/dengying") &
    game=$!
    Until "" Said "scene: TitleScene"
    Until "" Said "当前用户 ID"
    xdotool search --sync --onlyvisible --class dengying windowfocus --sync
}

Leave()
{
    xdotool key c
    Until "" Said "opened: 系统界面"
    WalkDownTo 退出
    Until "key Return" HasEnded
    HasEndedWell
}

# The game hears it as if its window were closed, and saves the run first.
ShutDownTheSystem()
{
    kill -TERM "$game"
    Until "" HasEnded
    HasEndedWell
    ls "${slot%/*/*}/AutoSave/"*.sav >/dev/null || Fail "the run wasn't saved"
}

# The end of the window system takes the game along, which saves the run first.
LoseTheDisplay()
{
    rm "${slot%/*/*}/AutoSave/"*
    xdotool search --onlyvisible --class dengying windowkill
    Until "" HasEnded
    game=
    ls "${slot%/*/*}/AutoSave/"*.sav >/dev/null || Fail "the run wasn't saved"
}

HasEndedWell()
{
    local code=0
    wait "$game" || code=$?
    game=
    [ "$code" -eq 0 ] || Fail "the game ended with code $code"
    ! grep -E '^(error|warning):' "$log" || Fail "the log complains"
}

PlayTheOpening()
{
    WalkDownTo 开始
    Until "key Return" Said "opened: 难度选择Canvas"
    Step Right
    Until "key Return" Said "scene: CityScene"
    # A held key hurries the lines along. The quick save is refused until the last of them is said.
    xdotool keydown space
    Until "key Return k" test -s "$slot.pre"
    xdotool keyup space
}

ListSavesByKey()
{
    WalkDownTo 读取
    Until "key Return" Said "opened: 读取存档Canvas"
}

ListSavesByMouse()
{
    local WINDOW X Y WIDTH HEIGHT SCREEN
    eval "$(xdotool search --onlyvisible --class dengying getwindowgeometry --shell)"
    # The title's button 读取进度, in a picture of 1280 by 720.
    xdotool mousemove --window "$WINDOW" $((WIDTH * 1170 / 1280)) $((HEIGHT * 189 / 720))
    Until "sleep 0.5 click 1" Said "opened: 读取存档Canvas"
}

LoadTheSave()
{
    Step Down
    Until "key Return" Said "scene: CityScene"
    Until "" Said "closed: LoadingCanvas"
}

"$cmake" --install "$build" --prefix "$own/game" >/dev/null

Start
PlayTheOpening
Leave
[ -s "$slot.sav" ] || Fail "no save lies on the disk"

Start
ListSavesByKey
LoadTheSave
ShutDownTheSystem
! Said "opened: TempSceneCanvas" || Fail "the loaded run begins with the opening again"

Start
ListSavesByMouse
LoadTheSave
LoseTheDisplay
rm -rf "$own/game" # some hundred megabytes
echo "Played, saved, left, loaded, ended by a signal and by the loss of the display."
