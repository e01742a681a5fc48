// Six windows: a page of charts, one of which gets new data all the time, a page with one chart for each way
// to draw data, a page of pies, one of measurements, one of polar charts, and one of charts in space. With
// --pictures DIR, or without a display, the same charts become PNG files.
#include "qccodes.h"
#include "qcgrpcs.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <map>
#include <random>
#include <string>
#include <thread>
#include <vector>

namespace {

using Subset = std::vector<float>;

float Random(float low, float high)
{
    static std::mt19937 generator(7); // the same in every run, so that pictures can be compared
    return std::uniform_real_distribution<float>(low, high)(generator);
}

// What the charts have in common: their data, titles and looks.
void Describe(int chart, const std::vector<Subset> &subsets, const char *title, const char *yTitle)
{
    Subset values;
    for (const Subset &subset : subsets)
        values.insert(values.end(), subset.begin(), subset.end());
    QCnset(chart, QCP_nSUBSETS, int(subsets.size()));
    QCnset(chart, QCP_nPOINTS, int(subsets[0].size()));
    QCvset(chart, QCP_faYDATA, values.data(), int(values.size()));

    QCszset(chart, QCP_szMAINTITLE, title);
    QCszset(chart, QCP_szSUBTITLE, "");
    QCszset(chart, QCP_szYAXISTITLE, yTitle);
    QCszset(chart, QCP_szXAXISTITLE, "");

    const COLORREF colors[] = {0xA0602A, 0x3C8CE6, 0x5AA046, 0x4646C8}; // 0x00BBGGRR
    const unsigned wide[] = {9, 9, 9, 9};
    QCvset(chart, QCP_dwaSUBSETCOLORS, colors, 4);
    QCvset(chart, QCP_naSUBSETLINETYPES, wide, 4);
    QCnset(chart, QCP_nGRAPHFORE, 0x909090);
    QCnset(chart, QCP_nGRIDLINESTYLE, 2); // dotted
    QCnset(chart, QCP_nBORDERSTYLE, 1);   // a line without a shadow
    QCnset(chart, QCP_nLEGENDSTYLE, 1);   // in one row
    QCszset(chart, QCP_szMAINTITLEFONT, "Arial");
    QCnset(chart, QCP_nZOOMDIRECTION, 3); // by a box that the user draws
    QCnset(chart, QCP_nVERTZOOMSCROLL, 1);
    QCnset(chart, QCP_nMOUSEPROMPT, 1); // the values under the mouse, in a corner
    QCnset(chart, QCP_nCURSORPROMPT, 3);
    QCnset(chart, QCP_nPRECISION, 1);
}

void StartAtZero(int chart)
{
    const double zero = 0;
    QCnset(chart, QCP_nYRANGEMODE, 1);
    QCvset(chart, QCP_dAXISMANUALMIN, &zero, 1);
}

void FixScale(int chart, double least, double most)
{
    QCnset(chart, QCP_nYRANGEMODE, 3); // both ends
    QCvset(chart, QCP_dAXISMANUALMIN, &least, 1);
    QCvset(chart, QCP_dAXISMANUALMAX, &most, 1);
}

void Sales(int chart)
{
    Describe(chart, {{12, 14, 19, 23}, {9, 13, 12, 17}, {5, 6, 10, 9}}, "Sales by Region", "Million euros");
    QCvset(chart, QCP_szaSUBSETLABELS, "North\tCentre\tSouth", 3);
    QCvset(chart, QCP_szaPOINTLABELS, "Spring\tSummer\tAutumn\tWinter", 4);
    QCnset(chart, QCP_nAXISMETHOD, 1); // bars
    StartAtZero(chart);
}

// Bars on the left scale, a smooth line on the right one.
void Climate(int chart)
{
    Describe(chart,
             {{62, 48, 58, 55, 71, 84, 93, 88, 66, 61, 64, 70}, {1, 2, 6, 10, 15, 18, 20, 20, 15, 10, 5, 2}},
             "Climate", "Rain (mm)");
    QCvset(chart, QCP_szaSUBSETLABELS, "Rain\tTemperature", 2);
    QCvset(chart, QCP_szaPOINTLABELS, "J\tF\tM\tA\tM\tJ\tJ\tA\tS\tO\tN\tD", 12);
    const unsigned methods[] = {1, 1016};
    QCvset(chart, QCP_naSUBSETMETHODS, methods, 2);
    StartAtZero(chart);
    QCszset(chart, QCP_szRIGHTYAXISTITLE,
            "\xC2\xB0"
            "C");
}

void Energy(int chart)
{
    std::vector<Subset> subsets(4);
    for (int hour = 0; hour <= 24; ++hour) {
        const float sun = std::max(0.0f, std::sin((hour - 6) * 0.2618f));
        subsets[0].push_back(18);
        subsets[1].push_back(12 + 5 * std::sin(hour * 0.4f));
        subsets[2].push_back(25 * sun);
        subsets[3].push_back(16 - 9 * sun + 4 * std::sin(hour * 0.5f));
    }
    Describe(chart, subsets, "Electricity", "GW");
    const double missing = -1; // no sun is a value, too: without this a 0 is a missing point
    QCvset(chart, QCP_dNULLDATAVALUE, &missing, 1);
    QCvset(chart, QCP_szaSUBSETLABELS, "Water\tWind\tSun\tGas", 4);
    QCnset(chart, QCP_nNOSTACKING, 0);
    QCnset(chart, QCP_nAXISMETHOD, 4); // stacked areas
}

// High, low, open and close of every day.
void Shares(int chart)
{
    std::vector<Subset> subsets(4);
    for (float day = 0, open = 50; day < 40; ++day) {
        const float close = open + Random(-3, 3.4f);
        subsets[0].push_back(std::max(open, close) + Random(0, 2));
        subsets[1].push_back(std::min(open, close) - Random(0, 2));
        subsets[2].push_back(open);
        subsets[3].push_back(close);
        open = close;
    }
    Describe(chart, subsets, "Share Price", "Euros");
    QCnset(chart, QCP_nAXISMETHOD, 11);
    QCnset(chart, QCP_nHIGHLOWTYPE, 5); // candle sticks

    // A line at the first price, and a note that points to the highest one.
    const Subset &highs = subsets[0];
    const auto highest = std::max_element(highs.begin(), highs.end());
    const double start = subsets[2][0], day = double(highest - highs.begin()) + 1, price = *highest;
    const int noteDay = int(day > 20 ? day - 6 : day + 6), notePrice = int(std::lround(price));
    const std::string note =
        "|H" + std::to_string(noteDay) + "|" + std::to_string(notePrice) + "|Highest"; // with its place
    const unsigned dashed = 1, pointer = 37;
    const COLORREF red = 0x3030C0;
    QCnset(chart, QCP_nSHOWANNOTATIONS, 1);
    QCvset(chart, QCP_daHORZLINEANNOTVALUE, &start, 1);
    QCvset(chart, QCP_naHORZLINEANNOTTYPE, &dashed, 1);
    QCvset(chart, QCP_szaHORZLINEANNOTTEXT, "|rFirst day", 1);
    QCvset(chart, QCP_dwaHORZLINEANNOTCOLOR, &red, 1);
    QCvset(chart, QCP_daGRAPHANNOTX, &day, 1);
    QCvset(chart, QCP_daGRAPHANNOTY, &price, 1);
    QCvset(chart, QCP_naGRAPHANNOTTYPE, &pointer, 1);
    QCvset(chart, QCP_szaGRAPHANNOTTEXT, note.c_str(), 1);
    QCvset(chart, QCP_dwaGRAPHANNOTCOLOR, &red, 1);
}

void Growth(int chart)
{
    std::vector<Subset> subsets(2);
    for (int week = 0; week < 30; ++week) {
        subsets[0].push_back(0.05f * week * week + Random(0, 6));
        subsets[1].push_back(1.1f * week + Random(0, 6));
    }
    Describe(chart, subsets, "Growth of Seedlings", "cm");
    QCvset(chart, QCP_szaSUBSETLABELS, "Light\tShade", 2);
    QCnset(chart, QCP_nAXISMETHOD, 13); // points with a fitted curve
    QCnset(chart, QCP_nPLOTSIZE, 2);
}

// The next value of both processors.
Subset NextLoad()
{
    static Subset loads = {50, 30};
    for (float &load : loads)
        load = std::clamp(load + Random(-6, 6), 0.0f, 100.0f);
    return loads;
}

void Load(int chart)
{
    std::vector<Subset> subsets(2);
    for (int i = 0; i < 200; ++i) {
        const Subset loads = NextLoad();
        subsets[0].push_back(loads[0]);
        subsets[1].push_back(loads[1]);
    }
    Describe(chart, subsets, "Load, Live", "Percent");
    QCvset(chart, QCP_szaSUBSETLABELS, "Processor 1\tProcessor 2", 2);
    FixScale(chart, 0, 100);
}

// The same two subsets, drawn by one of the plotting methods.
void DrawBy(int chart, const char *title, int method)
{
    Describe(chart, {{3, 7, 5, 9, 12, 8, 10, 14}, {2, 3, 6, 4, 5, 9, 7, 8}}, title, "");
    QCnset(chart, QCP_nSHOWLEGEND, 0);
    QCnset(chart, QCP_nNOSTACKING, 0);
    QCnset(chart, QCP_nAXISMETHOD, method);
}

// Figures and texts at data positions, texts along the X axis.
void Annotations(int chart)
{
    DrawBy(chart, "Annotations", 0);
    const double x[] = {5, 4.4, 5.6, 5, 7}, y[] = {12.9, 12.8, 11.2, 12, 7};
    const unsigned figures[] = {0, 46, 47, 64, 37}; // text, two corners and their ellipse, pointer
    const COLORREF red = 0x3030C0, colors[] = {red, red, red, red, red};
    QCnset(chart, QCP_nSHOWANNOTATIONS, 1);
    QCnset(chart, QCP_nGRAPHANNOTATIONSIZE, 110);
    QCvset(chart, QCP_daGRAPHANNOTX, x, 5);
    QCvset(chart, QCP_daGRAPHANNOTY, y, 5);
    QCvset(chart, QCP_naGRAPHANNOTTYPE, figures, 5);
    QCvset(chart, QCP_dwaGRAPHANNOTCOLOR, colors, 5);
    QCvset(chart, QCP_szaGRAPHANNOTTEXT, "|cFirst peak\t \t \t \t|H7.2|4.5|Slower", 5);
    const double places[] = {2, 6};
    QCvset(chart, QCP_daXAXISANNOTVALUE, places, 2);
    QCvset(chart, QCP_szaXAXISANNOTTEXT, "Spring\tAutumn", 2);
}

void Dates(int chart)
{
    DrawBy(chart, "Dates", 17);
    const DateTimeRec first = {3, 1, 126, 0, 0, 0, 0, 0}; // 1 March 2026
    double start = 0;
    QCcreateserialdate(&start, &first, 1);
    QCnset(chart, QCP_nDATETIMEMODE, 1);
    QCvset(chart, QCP_dDATESTART, &start, 1);
    QCnset(chart, QCP_nDATEINTERVAL, -2); // weeks
}

// One pie for each subset: the scroll bar turns from one to the next.
void DescribePie(int chart, const std::vector<Subset> &pies, const char *title, const char *slices)
{
    Subset values;
    for (const Subset &pie : pies)
        values.insert(values.end(), pie.begin(), pie.end());
    const int count = int(pies[0].size());
    QCnset(chart, QCP_nSUBSETS, int(pies.size()));
    QCnset(chart, QCP_nPOINTS, count);
    QCvset(chart, QCP_faXDATA, values.data(), int(values.size()));
    QCvset(chart, QCP_szaPOINTLABELS, slices, count);

    const COLORREF colors[] = {0xA0602A, 0x3C8CE6, 0x5AA046, 0x4646C8,
                               0xA05A8C, 0x3CC8DC, 0xB4A03C, 0x828282};
    QCvset(chart, QCP_dwaSUBSETCOLORS, colors, 8);
    QCszset(chart, QCP_szMAINTITLE, title);
    QCszset(chart, QCP_szSUBTITLE, "");
    QCszset(chart, QCP_szMAINTITLEFONT, "Arial");
    QCnset(chart, QCP_nGRAPHFORE, 0x404040);
    QCnset(chart, QCP_nBORDERSTYLE, 2); // none
    QCnset(chart, QCP_nPRECISION, 0);
    QCnset(chart, QCP_nDATASHADOWS, 0);
    QCnset(chart, QCP_nDBLCLICKEXPLODE, 1); // on a label: its slice comes out
}

// Slices that stand out of the pie have a 1 in the Y data.
void Explode(int chart, const Subset &flags)
{
    QCvset(chart, QCP_faYDATA, flags.data(), int(flags.size()));
}

void Land(int chart)
{
    DescribePie(chart, {{38, 31, 14, 11, 6}}, "Land Use", "Fields\tForest\tTowns\tMeadows\tWater");
    Explode(chart, {0, 1, 0, 0, 0});
}

void Commuters(int chart)
{
    DescribePie(chart, {{46, 21, 17, 12, 4}}, "Ways to Work", "Car\tTrain\tBicycle\tOn foot\tMotorcycle");
    QCnset(chart, QCP_nDATASHADOWS, 2); // in space
}

// Slices of three percent and under become one; the line below the pie says which they are.
void Household(int chart)
{
    DescribePie(chart, {{34, 17, 14, 11, 9, 6, 3, 2.5f, 2, 1.5f}}, "Household",
                "Housing\tFood\tTransport\tLeisure\tInsurance\tClothes\tHealth\tPhone\tBooks\tPets");
    QCnset(chart, QCP_nGROUPPERCENT, 3);
}

void Fruit(int chart)
{
    DescribePie(chart, {{120, 85, 60, 35}, {90, 110, 75, 20}, {60, 95, 130, 45}}, "Harvest (tonnes)",
                "Apples\tPears\tPlums\tCherries");
    QCvset(chart, QCP_szaSUBSETLABELS, "2023\t2024\t2025", 3);
    QCnset(chart, QCP_nDATALABELTYPE, 1); // values
}

// Points with X values of their own. Every subset has as many.
void DescribeScience(int chart, const std::vector<double> &x, const std::vector<Subset> &subsets,
                     const char *title, const char *xTitle, const char *yTitle)
{
    std::vector<double> values;
    for (size_t i = 0; i < subsets.size(); ++i)
        values.insert(values.end(), x.begin(), x.end());
    QCnset(chart, QCP_nDOUBLEXDATA, 1);
    QCvset(chart, QCP_daXDATA, values.data(), int(values.size()));
    Describe(chart, subsets, title, yTitle);
    QCszset(chart, QCP_szXAXISTITLE, xTitle);
}

// Three low-pass filters over a logarithmic axis.
void Filters(int chart)
{
    std::vector<double> frequencies;
    std::vector<Subset> subsets(3);
    for (double frequency = 20; frequency < 21000; frequency *= 1.05) {
        frequencies.push_back(frequency);
        for (int order = 1; order <= 3; ++order)
            subsets[size_t(order - 1)].push_back(
                float(-10 * std::log10(1 + std::pow(frequency / 1000, 2 * order))));
    }
    DescribeScience(chart, frequencies, subsets, "Low-Pass Filters", "Hz", "Gain (dB)");
    QCvset(chart, QCP_szaSUBSETLABELS, "First order\tSecond order\tThird order", 3);
    const double missing = 1; // no gain is a value, too
    QCvset(chart, QCP_dNULLDATAVALUE, &missing, 1);
    QCnset(chart, QCP_nXSCALE, 2);
    QCnset(chart, QCP_nLOGDECADETICKS, 0); // 100 instead of a power of ten
    QCszset(chart, QCP_szXAXISFORMAT, "|,|");
}

// Every fifteen minutes for three days.
void Tides(int chart)
{
    const DateTimeRec first = {3, 20, 126, 0, 0, 0, 0, 0}; // 20 March 2026
    double start = 0;
    QCcreateserialdate(&start, &first, 1);
    std::vector<double> times;
    std::vector<Subset> subsets(1);
    for (int i = 0; i <= 3 * 96; ++i) {
        const double hours = i / 4.0;
        times.push_back(start + hours / 24);
        subsets[0].push_back(
            float(3.1 + 1.9 * std::cos(hours * 0.5059) + 0.3 * std::cos(hours * 0.2529 + 1)));
    }
    DescribeScience(chart, times, subsets, "Tides", "", "Metres");
    QCnset(chart, QCP_nSHOWLEGEND, 0);
    QCnset(chart, QCP_nDATETIMEMODE, 1);
}

// Points with their fit; an axis below the graph has the other unit.
void Crickets(int chart)
{
    std::vector<double> temperatures;
    std::vector<Subset> subsets(1);
    for (int i = 0; i < 24; ++i) {
        temperatures.push_back(Random(12, 34));
        subsets[0].push_back(float(7 * (temperatures.back() - 4) + Random(-14, 14)));
    }
    DescribeScience(chart, temperatures, subsets, "Crickets", "Celsius", "Chirps a minute");
    QCnset(chart, QCP_nSHOWLEGEND, 0);
    QCnset(chart, QCP_nAXISMETHOD, 8); // with a straight line
    QCnset(chart, QCP_nXRANGEMODE, 3);
    const double least = 10, most = 35;
    QCvset(chart, QCP_dXMANUALMIN, &least, 1);
    QCvset(chart, QCP_dXMANUALMAX, &most, 1);
    const ExtraAxisRec fahrenheit = {sizeof(ExtraAxisRec), 50, 95, "Fahrenheit", 0, 0, "", 0, 0, 0, 0, 1};
    QCvset(chart, QCP_structEXTRAAXIS, &fahrenheit, sizeof fahrenheit);
}

// The larger the planet, the larger its bubble.
void Planets(int chart)
{
    const Subset diameters = {4.9f, 12.1f, 12.8f, 6.8f, 143, 120.5f, 51.1f, 49.5f};
    DescribeScience(chart, {58, 108, 150, 228, 778, 1427, 2871, 4498},
                    {{5.4f, 5.2f, 5.5f, 3.9f, 1.3f, 0.7f, 1.3f, 1.6f}}, "Planets",
                    "Million kilometres from the sun", "Density");
    QCvset(chart, QCP_faZDATA, diameters.data(), int(diameters.size()));
    QCnset(chart, QCP_nSHOWLEGEND, 0);
    QCnset(chart, QCP_nALLOWBUBBLE, 1);
    QCnset(chart, QCP_nAXISMETHOD, 12);
    QCnset(chart, QCP_nRANGEMARGIN, 12); // room for the bubbles
    QCnset(chart, QCP_nXSCALE, 2);
    QCnset(chart, QCP_nINCLUDEDATALABELS, 1);
    QCnset(chart, QCP_nDATALABELSALLOWED, 3);
    QCvset(chart, QCP_szaDATAPOINTLABELS, "Mercury\tVenus\tEarth\tMars\tJupiter\tSaturn\tUranus\tNeptune", 8);
    const int yes = 1;
    QCvset(chart, QCP_naLABELAVOIDSUBSETS, &yes, 1);
}

// Metres above the sea, by kilometres to the east and north.
float HeightAt(double east, double north)
{
    const auto hill = [](double dx, double dy, double width) {
        return std::exp(-(dx * dx + dy * dy) / width);
    };
    return float(420 + 700 * hill(east - 1.8, north - 2.6, 1.6) + 480 * hill(east - 4.4, north - 1.3, 0.9) -
                 160 * hill(east - 3.2, north - 0.6, 0.8) + 60 * std::sin(2 * east + north));
}

// For every hundred metres from 300 on.
constexpr COLORREF heightColors[] = {0x5C8C3C, 0x6EA050, 0x86B46E, 0xA0C896, 0xA5D7D2, 0x8CC3D7, 0x78AFD2,
                                     0x6496C3, 0x5A82AF, 0x6E8CAA, 0x96AAB9, 0xBECDD7, 0xE1EBF0, 0xFFFFFF};

// Heights over a grid: a subset for every row of it.
void DescribeHeights(int chart, const char *title)
{
    constexpr int rows = 40, columns = 60;
    const double step = 0.1;
    std::vector<double> x;
    Subset heights;
    std::vector<Subset> y(rows);
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const double east = (column + 1) * step, north = (row + 1) * step;
            y[size_t(row)].push_back(float(north));
            heights.push_back(HeightAt(east, north));
        }
    }
    for (int column = 0; column < columns; ++column)
        x.push_back((column + 1) * step);
    DescribeScience(chart, x, y, title, "Kilometres", "");
    QCvset(chart, QCP_faZDATA, heights.data(), int(heights.size()));
    QCnset(chart, QCP_nALLOWCONTOURCOLORS, 1);
    QCnset(chart, QCP_nRANGEMARGIN, 0);
    QCnset(chart, QCP_nGRIDLINES, 3); // none
}

void Mountains(int chart)
{
    DescribeHeights(chart, "Mountains");
    QCvset(chart, QCP_dwaSUBSETCOLORS, heightColors, int(std::size(heightColors)));
    QCnset(chart, QCP_nAXISMETHOD, 24);
    QCnset(chart, QCP_nCONTOURCOLORLEGEND, 1);
    QCnset(chart, QCP_nLEGENDSTYLE2, 3); // at the right
}

void HeightLines(int chart)
{
    DescribeHeights(chart, "Height Lines (m)");
    QCnset(chart, QCP_nSHOWLEGEND, 0);
    QCnset(chart, QCP_nAXISMETHOD, 23);
    QCnset(chart, QCP_nBAR3DEDGECOLOR, 0x3C6496); // of the lines
    QCnset(chart, QCP_nINCLUDEDATALABELS, 1);
    QCnset(chart, QCP_nCONTOURLABELSPACING, 5);
}

// Every point has its own angle, in degrees counter-clockwise from the right.
void DescribePolar(int chart, const std::vector<float> &angles, const std::vector<Subset> &radii,
                   const char *title)
{
    Subset values;
    for (size_t i = 0; i < radii.size(); ++i)
        values.insert(values.end(), angles.begin(), angles.end());
    const double missing = -1000; // 0 is an angle and a radius, too
    QCvset(chart, QCP_dNULLXVALUE, &missing, 1);
    QCvset(chart, QCP_dNULLDATAVALUE, &missing, 1);
    Describe(chart, radii, title, "");
    QCvset(chart, QCP_faXDATA, values.data(), int(values.size()));
    QCnset(chart, QCP_nGRAPHFORE, 0x707070);
}

// North is up, and the angles run as on a compass.
void UseCompass(int chart)
{
    QCnset(chart, QCP_nPOLARANGLEOFFSET, 90);
    QCnset(chart, QCP_nNEGATEXAXIS, 1);
}

void Bicycles(int chart)
{
    const double step = 60;
    DescribePolar(chart, {0, 60, 120, 180, 240, 300, 360}, {{9, 6, 5, 4, 6, 8, 9}, {5, 9, 8, 7, 8, 4, 5}},
                  "Bicycles"); // the last point closes the line
    QCvset(chart, QCP_szaSUBSETLABELS, "Racer\tTourer", 2);
    QCvset(chart, QCP_szaPOINTLABELS, "Speed\tComfort\tLuggage\tLights\tPrice\tWeight", 6);
    QCnset(chart, QCP_nAXISMETHOD, 17);
    QCnset(chart, QCP_nPOLARANGLEOFFSET, 90);
    QCnset(chart, QCP_nXMANUALSPACING, 1);
    QCvset(chart, QCP_dXTICKSTEP, &step, 1);
    QCvset(chart, QCP_dXMINORSTEP, &step, 1);
    FixScale(chart, 0, 10);
}

// How often the wind blows from each direction, and how hard.
void Wind(int chart)
{
    std::vector<float> angles;
    std::vector<Subset> hours(4);
    for (int i = 0; i < 16; ++i) {
        const float angle = i * 22.5f, west = 1 + std::cos((angle - 250) * 0.01745f);
        angles.push_back(angle);
        for (int strength = 0; strength < 4; ++strength)
            hours[size_t(strength)].push_back(2 + Random(0, 1) + west * (strength == 1 ? 3 : 1.4f));
    }
    DescribePolar(chart, angles, hours, "Wind (percent of the year)");
    QCvset(chart, QCP_szaSUBSETLABELS, "Breeze\tModerate\tStrong\tGale", 4);
    QCvset(chart, QCP_szaPOINTLABELS, "N\tNW\tW\tSW\tS\tSE\tE\tNE", 8); // names always run counter-clockwise
    QCszset(chart, QCP_szGRIDNUMBERSAMPLE, "Calm|4%");                  // in the middle
    QCnset(chart, QCP_nPOLARMODE, 2);
    UseCompass(chart);
}

// Eight dipoles in a row; what they send in each direction.
void Antenna(int chart)
{
    std::vector<float> angles;
    std::vector<Subset> gains(2);
    const double least = -40;
    for (int angle = 0; angle <= 360; ++angle) {
        angles.push_back(float(angle));
        for (int i = 0; i < 2; ++i) {
            const int dipoles = i ? 8 : 2;
            const double phase = 1.5708 * std::cos(angle * 0.0174533);
            const double sum =
                std::abs(phase) < 1e-4 ? 1 : std::sin(dipoles * phase) / std::sin(phase) / dipoles;
            gains[size_t(i)].push_back(float(std::max(20 * std::log10(std::abs(sum) + 1e-9), least)));
        }
    }
    DescribePolar(chart, angles, gains, "Antennas (dB)");
    QCvset(chart, QCP_szaSUBSETLABELS, "Two dipoles\tEight dipoles", 2);
    FixScale(chart, least, 0);
}

// The impedance at the end of a cable, as a part of the cable's own: resistances and reactances.
void Cable(int chart)
{
    std::vector<float> resistances;
    std::vector<Subset> reactances(1);
    for (int megahertz = 100; megahertz <= 400; megahertz += 2) {
        const double angle = 0.8 - megahertz * 0.035, size = 0.85 * std::exp(-megahertz * 0.0025);
        const double real = size * std::cos(angle), imaginary = size * std::sin(angle); // of the reflection
        const double scale = (1 - real) * (1 - real) + imaginary * imaginary;
        resistances.push_back(float((1 - size * size) / scale));
        reactances[0].push_back(float(2 * imaginary / scale));
    }
    DescribePolar(chart, resistances, reactances, "Cable with a Load, 100 to 400 MHz");
    QCnset(chart, QCP_nPOLARMODE, 1);
    QCnset(chart, QCP_nSHOWLEGEND, 0);
    QCnset(chart, QCP_nGRIDLINESTYLE, 0);
    QCnset(chart, QCP_nGRAPHFORE, 0xB4B4B4);
    QCnset(chart, QCP_nXAXISTITLECOLOR, 0x505050); // numbers of the rings
    QCnset(chart, QCP_nYAXISTITLECOLOR, 0x505050); // and around the rim
}

// A value for every place of a grid: X runs along the points of a subset, Z along the subsets.
template <typename Function>
void DescribeSpace(int chart, int rows, int columns, double step, const Function &valueAt, const char *title,
                   const char *yTitle)
{
    std::vector<Subset> values(size_t(rows), Subset{});
    Subset x, z;
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            x.push_back(float(column * step));
            z.push_back(float(row * step));
            values[size_t(row)].push_back(float(valueAt(column * step, row * step)));
        }
    }
    Describe(chart, values, title, yTitle);
    QCvset(chart, QCP_faXDATA, x.data(), int(x.size()));
    QCvset(chart, QCP_faZDATA, z.data(), int(z.size()));
    QCszset(chart, QCP_szZAXISTITLE, "");
    QCnset(chart, QCP_nSHOWANGLE, 0);
    QCnset(chart, QCP_nRANGEMARGIN, 0);
    QCnset(chart, QCP_nVIEWINGHEIGHT, 18);
    QCnset(chart, QCP_nROTATIONDETAIL, 2); // the same while it turns
}

// Turns by itself; a double click stops it.
void Valley(int chart)
{
    constexpr int rows = 40, columns = 60, wall = 32001; // place of the colour without a cell
    constexpr double step = 0.1;
    constexpr COLORREF earth = 0x5A7896;
    DescribeSpace(chart, rows, columns, step, HeightAt, "A Valley", "Metres");
    std::vector<COLORREF> colors;
    for (int cell = 0; cell < rows * columns; ++cell) {
        const float height = HeightAt(cell % columns * step, cell / columns * step);
        colors.push_back(heightColors[std::max(int(height / 100) - 3, 0)]);
    }
    QCvset(chart, QCP_dwaPOINTCOLORS, colors.data(), rows * columns);
    QCvsetcell(chart, QCP_dwaSUBSETCOLORS, wall, &earth);
    QCnset(chart, QCP_nMESHWALLS, 1);
    QCnset(chart, QCP_nAXISMETHOD, 2); // shaded
    QCnset(chart, QCP_nROTATION, 160);
    QCnset(chart, QCP_nROTATIONSTEP, 4); // one degree
    QCnset(chart, QCP_nANIMATIONINTERVAL, 50);
    QCnset(chart, QCP_nANIMATE, 1);
}

void Visitors(int chart)
{
    const auto visitors = [](double hour, double day) {
        const double weekend = day > 4 ? 1.7 : 1;
        return weekend * (40 + 60 * std::sin((hour + 1) / 3) + 12 * std::cos(3 * hour + 5 * day));
    };
    DescribeSpace(chart, 7, 8, 1, visitors, "Visitors of the Museum", "");
    const COLORREF colors[] = {0xA0602A, 0xAA6E37, 0xB47D46, 0xBE8C55, 0xC89B64, 0x3C8CE6, 0x4B9BF0};
    QCvset(chart, QCP_dwaSUBSETCOLORS, colors, 7);
    QCvset(chart, QCP_szaSUBSETLABELS, "Mon\tTue\tWed\tThu\tFri\tSat\tSun", 7);
    QCvset(chart, QCP_szaPOINTLABELS, "10\t11\t12\t13\t14\t15\t16\t17", 8);
    QCnset(chart, QCP_nPOLYMODE, 2);   // bars
    QCnset(chart, QCP_nAXISMETHOD, 2); // shaded
    QCnset(chart, QCP_nROTATION, 145);
}

// Its height as shades, and once more as lines below it.
void Plate(int chart)
{
    constexpr double wave = 3.14159 / 10;
    const auto deflection = [](double x, double y) {
        return 2 * std::sin(wave * x) * std::sin(2 * wave * y);
    };
    DescribeSpace(chart, 41, 41, 0.25, deflection, "A Plate that Swings", "Millimetres");
    FixScale(chart, -4, 2);
    const double step = 0.4;
    QCvset(chart, QCP_dCONTOURSTEP3D, &step, 1);
    QCnset(chart, QCP_nAXISMETHOD, 2);
    QCnset(chart, QCP_n2DCONTOUR, 2); // lines at the bottom
    QCnset(chart, QCP_nROTATION, 35);
    QCnset(chart, QCP_nVIEWINGHEIGHT, 5);
}

// A path that never meets itself, with its shadow on the floor.
void Weather(int chart)
{
    constexpr int points = 1500;
    Subset x, y, z;
    double a = 1, b = 1, c = 20;
    for (int i = 0; i < points; ++i) {
        constexpr double time = 0.015;
        const double da = 10 * (b - a), db = a * (28 - c) - b, dc = a * b - 8 / 3.0 * c;
        a += time * da;
        b += time * db;
        c += time * dc;
        x.push_back(float(a));
        y.push_back(float(c));
        z.push_back(float(b));
    }
    Describe(chart, {y}, "Weather that Never Returns", "");
    QCvset(chart, QCP_faXDATA, x.data(), points);
    QCvset(chart, QCP_faZDATA, z.data(), points);
    QCszset(chart, QCP_szZAXISTITLE, "");
    QCnset(chart, QCP_nSHOWANGLE, 0);
    QCnset(chart, QCP_nPOLYMODE, 4);   // scattered points
    QCnset(chart, QCP_nAXISMETHOD, 1); // joined by lines
    QCnset(chart, QCP_nDATASHADOWS, 1);
    QCnset(chart, QCP_nROTATION, 25);
    QCnset(chart, QCP_nVIEWINGHEIGHT, 12);
}

struct Example {
    const char *Name;
    void (*Describe)(int chart);
};

struct Page {
    const char *Title;
    int Columns;
    std::vector<Example> Examples;
    int Type = QCGRAPH; // of its charts
};

const Page pages[] = {
    {"Charts",
     3,
     {{"sales", Sales},
      {"climate", Climate},
      {"energy", Energy},
      {"shares", Shares},
      {"growth", Growth},
      {"load", Load}}},
    {"Ways to Draw",
     4,
     {{"line", [](int chart) { DrawBy(chart, "Lines", 0); }},
      {"steps", [](int chart) { DrawBy(chart, "Steps", 21); }},
      {"spline", [](int chart) { DrawBy(chart, "Points and Spline", 15); }},
      {"points", [](int chart) { DrawBy(chart, "Points and Line", 17); }},
      {"fit", [](int chart) { DrawBy(chart, "Best Fit Lines", 8); }},
      {"area",
       [](int chart) {
           DrawBy(chart, "Areas", 3);
           QCnset(chart, QCP_nDATASHADOWS, 0);
       }},
      {"ribbon",
       [](int chart) {
           DrawBy(chart, "Ribbons", 22);
           const float gentle[] = {8, 8.5f, 9.5f, 9, 10, 11, 10.5f, 12, 4, 4.5f, 4, 5, 5.5f, 5, 6, 6.5f};
           QCvset(chart, QCP_faYDATA, gentle, 16);
           StartAtZero(chart);
       }},
      {"share",
       [](int chart) {
           DrawBy(chart, "Areas, Percent", 5);
           QCnset(chart, QCP_nDATASHADOWS, 0);
       }},
      {"bar", [](int chart) { DrawBy(chart, "Bars", 1); }},
      {"stack", [](int chart) { DrawBy(chart, "Bars, Stacked", 6); }},
      {"horizontal", [](int chart) { DrawBy(chart, "Horizontal Bars", 18); }},
      {"histogram",
       [](int chart) {
           DrawBy(chart, "Histogram", 10);
           QCnset(chart, QCP_nSUBSETS, 1); // more than one subset become lines
       }},
      {"high-low",
       [](int chart) {
           DrawBy(chart, "High and Low", 11);
           QCnset(chart, QCP_nHIGHLOWTYPE, 1);
       }},
      {"table",
       [](int chart) {
           DrawBy(chart, "Data Table", 0);
           QCnset(chart, QCP_nGRAPHTABLE, 2);
       }},
      {"dates", Dates},
      {"annotations", Annotations}}},
    {"Pies",
     2,
     {{"land", Land}, {"commuters", Commuters}, {"household", Household}, {"fruit", Fruit}},
     QCPIECHART},
    {"Measurements",
     3,
     {{"filters", Filters},
      {"mountains", Mountains},
      {"tides", Tides},
      {"crickets", Crickets},
      {"height-lines", HeightLines},
      {"planets", Planets}},
     QCSGRAPH},
    {"All Around",
     2,
     {{"bicycles", Bicycles}, {"wind", Wind}, {"antenna", Antenna}, {"cable", Cable}},
     QCPGRAPH},
    {"In Space",
     2,
     {{"valley", Valley}, {"visitors", Visitors}, {"plate", Plate}, {"weather", Weather}},
     QCSGRAPH3D},
};

int WritePictures(const std::string &folder)
{
    const int size[] = {640, 440};
    const RECT place = {0, 0, size[0], size[1]};
    std::error_code ignored; // writing will tell
    std::filesystem::create_directories(folder, ignored);
    for (const Page &page : pages) {
        for (const Example &example : page.Examples) {
            const int chart = QCcreate(page.Type, 0, &place, 0, 1); // no parent, no window
            example.Describe(chart);
            QCreinitialize(chart);
            const std::string fileName = folder + "/" + example.Name + ".png";
            if (!QCcopypngtofile(chart, size, fileName.c_str()))
                return std::fprintf(stderr, "%s cannot be written.\n", fileName.c_str()), 1;
            std::printf("%s\n", std::filesystem::absolute(fileName).c_str());
            QCdestroy(chart);
        }
    }
    return 0;
}

struct Shown {
    int Columns;
    std::vector<int> Charts; // a chart's handle is that of its window
};
std::map<HWND, Shown> windows;

// The charts share their window evenly.
void ArrangeCharts(HWND window, const Shown &shown)
{
    RECT area;
    GetClientRect(window, &area);
    const int count = int(shown.Charts.size()), columns = shown.Columns,
              rows = (count + columns - 1) / columns;
    const int gap = 8, width = area.right / columns, height = area.bottom / rows;
    for (int i = 0; i < count; ++i)
        MoveWindow(shown.Charts[i], i % columns * width, i / columns * height, width - gap, height - gap,
                   true);
}

LRESULT Answer(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message == WM_SIZE && windows.count(window))
        ArrangeCharts(window, windows[window]);
    else if (message == WM_DESTROY && windows.erase(window) && windows.empty())
        PostQuitMessage(0);
    return DefWindowProcA(window, message, wParam, lParam);
}

// Returns the window; 0 when there is none.
HWND ShowPage(const Page &page, int place)
{
    const HWND window =
        CreateWindowExA(0, "Demo", page.Title, WS_OVERLAPPEDWINDOW, place, place, 1200, 750, 0, 0);
    if (!window)
        return 0;
    Shown shown = {page.Columns, {}};
    for (const Example &example : page.Examples) {
        const RECT anywhere = {0, 0, 100, 100};
        const int chart = QCcreate(page.Type, WS_VISIBLE, &anywhere, window, int(shown.Charts.size()) + 1);
        example.Describe(chart);
        QCreinitialize(chart);
        shown.Charts.push_back(chart);
    }
    ArrangeCharts(window, shown);
    windows[window] = shown;
    ShowWindow(window, SW_SHOW);
    return window;
}

int ShowPages()
{
    const WNDCLASSA windowClass = {0, Answer, "Demo"};
    RegisterClassA(&windowClass);
    HWND first = 0;
    for (int i = int(std::size(pages)) - 1; i >= 0; --i) // the first one comes to lie on top
        first = ShowPage(pages[i], 60 + 40 * i);
    if (!first) {
        std::printf("There is no display to open windows on. The charts become files:\n");
        return WritePictures("pictures");
    }
    const int live = windows[first].Charts.back();

    for (;;) {
        MSG message;
        while (PeekMessageA(&message, 0, 0, 0, PM_REMOVE)) {
            if (message.message == WM_QUIT)
                return int(message.wParam);
            DispatchMessageA(&message);
        }
        if (windows.count(first))
            QCvset(live, QCP_faAPPENDYDATA, NextLoad().data(), 1);
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
}

} // namespace

int main(int count, char **arguments)
{
    const bool hasFolder = count == 3 && !std::strcmp(arguments[1], "--pictures");
    if (count != 1 && !hasFolder)
        return std::fprintf(stderr, "Usage: %s [--pictures DIR]\n", arguments[0]), 2;
    return hasFolder ? WritePictures(arguments[2]) : ShowPages();
}
