#!/bin/sh
# whole.sh <script> <words>...: runs it, and fails also where a disk was full. SoX and FluidSynth only say so.
said=$(sh "$@" 2>&1) && case $said in *'sox FAIL'* | *'No space left'*) false ;; esac && exit
echo "${said:-It was cut short. Is the disk full?}" >&2
exit 1
