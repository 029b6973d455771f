#!/bin/sh
# whole.sh <script> <words>... <sound>: runs the script, and fails on a full disk too, where SoX and
# FluidSynth only print a message.
said=$(sh "$@" 2>&1) && case $said in *'sox FAIL'* | *'No space left'*) false ;; esac && exit
echo "${said:-It was cut short. Is the disk full?}" >&2
for sound; do :; done
rm -f "$sound" # or the next build might take it for whole
exit 1
