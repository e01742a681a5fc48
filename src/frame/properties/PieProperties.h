// The properties that only a pie keeps.
#pragma once

#include "frame/properties/Property.h"
#include "types/pie/PieChart.h"

namespace PieProperties {

using Owner = PieChart;

// The accessors cast the chart to PieChart unchecked, so these rows may serve pies only. None has
// options: setting one asks for a reinitialisation, and the fixed [6] and [7] count as single
// values, unlike [i]. Some numbers and members differ in name; the member decides.
constexpr Property Rows[] = {
    {QCP_nPAGE2930, FIELD(PageEnableFlags[6])},
    {QCP_nPAGE2931, FIELD(PageEnableFlags[7])},
    {QCP_nGROUPPERCENT, FIELD(DefaultPieSet.GroupPercent)},
    {QCP_nGROUPPERCENT2, FIELD(CustomPieSet.GroupPercent)},
    {QCP_nDATALABELTYPE, FIELD(DefaultPieSet.DataLabelType)},
    {QCP_nDATALABELTYPE2, FIELD(CustomPieSet.DataLabelType)},
    {QCP_nDBLCLICKEXPLODE, FIELD(ExplodeOnDoubleClick)},
    {QCP_nPIELABELMODE, FIELD(SliceLabelStyle)},
    {QCP_nPIENOCENTER, FIELD(ShowPieLegend)},
    {QCP_nPIEHATCH, FIELD(HatchInColor)},
    {QCP_nPIESIZE, FIELD(PieStartAngle)},
    {QCP_nPIEOUTLINE, FIELD(NoShadowIn3D)},
    {QCP_nPIEMARGIN, FIELD(LabelWidthChars)},
    {QCP_nPIEDIAMETER, FIELD(PieSizePercent)},
};

} // namespace PieProperties
