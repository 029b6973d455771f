#!/bin/sh
# Stands in for rsvg-convert, and renders a quarter as large.
exec "$RSVG_CONVERT" --zoom 0.25 "$@"
