# Like draw.sh, with the same arguments, but a quarter as large.
full=$1
shift
quarter() { "$full" --zoom 0.25 "$@"; }
set -- quarter "$@"
. "$(dirname "$0")/draw.sh"
