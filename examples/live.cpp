// A chart in a Qt layout that gets new values while it is shown.
#include "qccodes.h"
#include "qcgrpcs.h"

#include <QtWidgets>

// The room that a layout gives a chart.
class ChartWidget : public QWidget {
public:
    explicit ChartWidget(int type)
    {
        const RECT place = {0, 0, width(), height()};
        Chart = QCcreate(type, WS_VISIBLE, &place, AttachWidget(this, DefWindowProcA), 1);
    }
    ~ChartWidget() override { QCdestroy(Chart); } // a chart does not end with its parent

    int Chart = 0;

protected:
    void resizeEvent(QResizeEvent *) override { MoveWindow(Chart, 0, 0, width(), height(), true); }
};

int main(int count, char **arguments)
{
    QApplication application(count, arguments);
    QWidget window;
    QVBoxLayout layout(&window);
    ChartWidget widget(QCGRAPH);
    QPushButton stop("Stop");
    layout.addWidget(&widget, 1);
    layout.addWidget(&stop);

    const int chart = widget.Chart;
    const float loads[60] = {}; // zeros are missing points
    const double least = 0, most = 100;
    const int step = 10;
    QCnset(chart, QCP_nSUBSETS, 1);
    QCnset(chart, QCP_nPOINTS, 60);
    QCvset(chart, QCP_faYDATA, loads, 60);
    QCvset(chart, QCP_naPOINTLABELSTEPS, &step, 1); // every tenth point has its number
    QCnset(chart, QCP_nYRANGEMODE, 3);              // both ends are fixed
    QCvset(chart, QCP_dAXISMANUALMIN, &least, 1);
    QCvset(chart, QCP_dAXISMANUALMAX, &most, 1);
    QCszset(chart, QCP_szMAINTITLE, "Load");
    QCszset(chart, QCP_szSUBTITLE, "in percent");
    QCszset(chart, QCP_szXAXISTITLE, "");
    QCszset(chart, QCP_szYAXISTITLE, "");
    QCreinitialize(chart);

    QTimer timer;
    QObject::connect(&timer, &QTimer::timeout, [chart, second = 0]() mutable {
        const float load = float(50 + 40 * std::sin(++second * 0.2));
        QCvset(chart, QCP_faAPPENDYDATA, &load, 1); // the oldest value goes
    });
    QObject::connect(&stop, &QPushButton::clicked, &timer, &QTimer::stop);
    timer.start(100);
    window.resize(600, 340);
    window.show();
    return application.exec();
}
