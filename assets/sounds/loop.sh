#!/bin/sh
# loop.sh <loop.wav> <tune.ogg> [loudness]: brings a loop to the loudness that all music has.
set -eu
export LC_ALL=C
export SOX_OPTS="-V1 -R"
loudness=${3:--10}

# An ear hears little of the lowest notes and more of the high ones.
heard=$(sox "$1" -n highpass 80 treble 4 1500 stats 2>&1 | awk '/^RMS lev/ { print $4 }')

# Ten decibels lower there is room for peaks until the limiter has caught them. It has a
# memory, so it hears the loop twice and the second time is kept.
gain=$(awk "BEGIN { print $loudness - ($heard) - 10 }")
sox "$1" "$1" -C 5 "$2" gain "$gain" highpass 25 compand 0.0004,0.15 6:-18,-18,0,-13 0 -20 0.002 gain 10 \
    trim "$(soxi -s "$1")s"
[ "$(soxi -s "$2" 2>/dev/null)" = "$(soxi -s "$1")" ] # on a full disk SoX cuts it without a word
