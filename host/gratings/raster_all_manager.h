#pragma once
#include <map>

#include "core/state/singletons.h"
#include "engine/base/json.h"
#include "engine/world/content.h"

// Gratings that are put together in the app.
struct RasterTypeConfig {
    enum SportsType {
        Up,
        Down,
        Left,
        Right,
        Clockwise,
        InverseTime,
        ColorFlashing,
        ImageSwitching,
        FrameAnimation
    };

    struct OldRaster {
        std::string Name, RasterName;  // RasterName: its picture, with marks for size and kind
        int Type = Up;                 // a SportsType
        float Speed = 100;
        float Timer = 0;  // seconds that it lasts in a combination
        RECORD(Name, RasterName, Type, Speed, Timer)
    };
    struct OldRasterOrder {  // they take turns
        std::string Name;
        std::vector<OldRaster> OldRasterConfigs;
        RECORD(Name, OldRasterConfigs)
    };
    struct OutergBallRaster {  // a picture of balls and those that it changes to
        std::string Name;
        std::vector<std::string> RasterNames;
        RECORD(Name, RasterNames)
    };
    std::vector<OldRasterOrder> OldRasterOrderConfigs;
    std::vector<OutergBallRaster> OutergBallConfigs;
    RECORD(OldRasterOrderConfigs, OutergBallConfigs)
};

// A row of the content server's table.
struct RasterReceiveData {
    std::string RasterCNName;  // by which the app server knows it
    std::string RasterName;
    int RasterTypeID = 0;
    float RasterSpeed = 0;
};

// All gratings that are known in this run, by name.
class RasterAllManager : public Singleton<RasterAllManager> {
public:
    // A row a line: name, picture, motion, speed. What isn't one is left out.
    void InitOldAllRaster(const std::string& text);
    bool IsOldAllRaster() const { return !_rasterReceiveDatas.empty(); }

    const RasterReceiveData& FindCNNameRaster(const std::string& cnName) const;  // or the default one
    RasterReceiveData RandomRaster() const;
    static const RasterReceiveData& AcquiesceRaster();  // the default one

    std::vector<RasterTypeConfig::OldRaster> NameFindOldRasterOrder(const std::string& name);
    std::vector<std::string> NameFindOutergBallRaster(const std::string& name);

    // The animation of the present grating; none until it was fetched.
    std::optional<std::string> IsRasterJson() const;
    void AddRasterJson(const std::string& json);

    void ClearRaster();

private:
    const RasterTypeConfig& config();

    std::vector<RasterReceiveData> _rasterReceiveDatas;
    Data<RasterTypeConfig> _config;
    std::map<std::string, std::string> _rasterJsonDict;
};
