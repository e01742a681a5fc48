// A flag of the chart that is set while one operation runs, whichever way that ends.
#pragma once

class FlagScope {
public:
    explicit FlagScope(int &target) : flag(target) { flag = 1; }
    ~FlagScope() { flag = 0; }
    FlagScope(const FlagScope &) = delete;
    FlagScope &operator=(const FlagScope &) = delete;

private:
    int &flag;
};
