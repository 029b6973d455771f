# draw.sh <rsvg-convert> <source.svg> <picture.png> [kit.svg...]: puts the kits where the
# source asks for them and renders it.
set -eu
convert=$1 source=$2 picture=$3
shift 3
{
    sed '/<?kit /,$d' "$source"
    [ $# -eq 0 ] || cat "$@" | sed '/<?kit /d'
    sed '1,/<?kit /d' "$source"
} | "$convert" -o "$picture.part"
mv "$picture.part" "$picture"
