#!/bin/sh
# recipe.sh <effect.sox> <effect.ogg>: mixes the layers of a recipe. Each line is one layer,
# made of nothing but SoX effects. A line "mix ..." treats them all together, "softer 5" takes
# 5 dB off; "loop 4 -26" makes an ambience of that loudness, whose last four seconds lie over its first.
set -eu
export LC_ALL=C
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
trap 'exit 1' HUP INT TERM
export SOX_OPTS="-V1 -R"
set -f

mix= softer=0 loop= count=0
while read -r first rest; do
    case $first in
    '' | '#'*) ;;
    mix) mix=$rest ;;
    softer) softer=$rest ;;
    loop) loop=$rest ;;
    *)
        count=$((count + 1))
        sox -r 44100 -c 1 -n "$work/$count.wav" $first $rest
        ;;
    esac
done <"$1"
[ $count -eq 1 ] && cp "$work/1.wav" "$work/2.wav"
set +f
sox -m "$work"/[0-9]*.wav "$work/all.wav"

if [ -z "$loop" ]; then
    # Its loudest moment is as loud to the ear as that of all others. What is too
    # low to be heard would only take room from it.
    sox "$work/all.wav" "$work/whole.wav" $mix highpass 25 norm -3
    heard=$(sox "$work/whole.wav" -n highpass 80 treble 4 1500 stats 2>&1 | awk '/^RMS Pk/ { print $4 }')
    gain=$(awk "BEGIN { print -13 - ($heard) - 10 }")
    # Two channels, as OpenAL plays a single one more softly than the music.
    sox "$work/whole.wav" -c 2 -C 5 "$2" gain "$gain" compand 0.001,0.08 6:-18,-18,0,-13 0 -20 0.001 \
        gain -l 10 gain "-$softer"
    [ "$(soxi -s "$2" 2>/dev/null)" = "$(soxi -s "$work/whole.wav")" ]
    exit
fi
over=${loop% *}
sox "$work/all.wav" "$work/whole.wav" $mix
length=$(soxi -D "$work/whole.wav" | awk "{ print \$1 - $over }")
sox "$work/whole.wav" "$work/begin.wav" trim 0 "$length" fade h "$over"
sox "$work/whole.wav" "$work/end.wav" trim "$length" fade h 0 -0 "$over"
sox -m -v 1 "$work/begin.wav" -v 1 "$work/end.wav" "$work/loop.wav"
sh "$(dirname "$0")/loop.sh" "$work/loop.wav" "$2" "${loop#* }"
