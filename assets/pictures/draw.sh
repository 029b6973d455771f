# draw.sh <rsvg-convert> <source.svg> <picture.png> [kit.svg...]: puts the kits where the
# source asks for them and renders it.
set -eu
convert=$1 source=$2 picture=$3
shift 3
readKits=$(for kit; do echo "/<?kit /r $kit"; done) # a command of sed for each: read it in after that line
export FONTCONFIG_FILE="$(dirname "$0")/fonts.conf"
export MALLOC_TOP_PAD_=100000000 # what one filter gives back serves the next, and isn't cleared by the system anew
sed "$readKits" "$source" | "$convert" -o "$picture.part"
mv "$picture.part" "$picture"
