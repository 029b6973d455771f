#!/bin/sh
# score.sh <score.abc> <sound font> <tune.ogg>: plays a score so that it loops without a seam.
set -eu
export LC_ALL=C
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
trap 'exit 1' HUP INT TERM

abc2midi "$1" -o "$work/tune.mid" >"$work/remarks"
if grep -E 'Error|Warning' "$work/remarks" >&2; then
    echo "$1: these bars don't add up" >&2
    exit 1
fi

# The time from the first bar to the end of the last, through all changes of tempo.
seconds=$(mftext "$work/tune.mid" | awk '
    /division=/    { sub(/.*division=/, ""); quarter = $0 }
    /^Time=/       { sub(/Time=/, "", $1) }
    /Tempo/        { sub(/.*=/, "", $NF); at[++changes] = $1 + 0; tempo[changes] = $NF }
    /end of track/ { if ($1 + 0 > end) end = $1 + 0 }
    END {
        at[changes + 1] = end - end % (quarter / 4)
        for (i = 1; i <= changes; ++i)
            total += (at[i + 1] - at[i]) * tempo[i] / quarter / 1000000
        printf "%.6f", total
    }')

fluidsynth -q -ni -r 44100 -g 0.5 -C 0 -O float -F "$work/played.wav" \
    -o synth.reverb.room-size=0.7 -o synth.reverb.damp=0.3 -o synth.reverb.width=0.8 -o synth.reverb.level=0.7 \
    "$2" "$work/tune.mid" >/dev/null

# What still rings after the last bar is laid over the first.
export SOX_OPTS="-V1 -R"
sox "$work/played.wav" "$work/bars.wav" trim 0 "$seconds"
sox "$work/played.wav" "$work/ringing.wav" trim "$seconds" fade t 0 -0 1
sox -m -v 1 "$work/bars.wav" -v 1 "$work/ringing.wav" "$work/loop.wav" trim 0 "$seconds"
sh "$(dirname "$0")/loop.sh" "$work/loop.wav" "$3"
