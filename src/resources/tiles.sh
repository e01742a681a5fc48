#!/bin/sh
# Draws the background tiles in bitmaps/ anew (needs ImageMagick). Every tile joins itself without a seam and
# has little contrast, so that texts on it stay readable.
set -e
cd "$(dirname "$0")/bitmaps"

# number, darkest and lightest colour, how the grain is blurred, size
tile() {
    number=$1 dark=$2 light=$3 size=$4
    shift 4
    convert -seed "$number" -size "$size" xc:gray50 +noise Random -colorspace Gray -virtual-pixel tile "$@" \
        -auto-level -colorspace sRGB +level-colors "$dark,$light" -depth 8 -define png:exclude-chunks=date,time \
        -strip "PNG24:$number.png"
}
paper="-blur 0x1.2"
felt="-blur 0x2.5"
brushed="-motion-blur 0x12+0"
# Threads along and across
linen="( -clone 0 -motion-blur 0x5+0 -auto-level ) ( -clone 0 -motion-blur 0x5+90 -auto-level )
       -delete 0 -evaluate-sequence mean"

tile 1700 '#E6E3CC' '#F1EFDF' 128x128 $paper
tile 1701 '#D9EBD7' '#E8F5E6' 128x128 $linen
tile 1702 '#DCE6F7' '#EBF2FC' 128x128 $felt
tile 1703 '#D8DEEA' '#E6EAF3' 128x128 $linen
tile 1704 '#1D6B6E' '#2F8083' 128x128 $felt
tile 1705 '#39683D' '#477A4B' 128x128 $linen
tile 1706 '#54585E' '#62666D' 128x128 $brushed
tile 1707 '#0D2E10' '#173C1A' 128x128 $linen
tile 1708 '#151C38' '#202949' 128x128 $felt
tile 1709 '#F1F5FD' '#F8FAFE' 128x128 $felt
tile 1710 '#EDF2FB' '#F6F9FE' 128x128 $linen
