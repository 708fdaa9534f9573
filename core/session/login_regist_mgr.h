#pragma once
// The user's session. The first one to ask for it logs a remembered user in, so ask before the first request
// of a screen: LoginRegistMgr::GetInstance();
#include <string>

#include "core/state/game_static.h"
#include "core/state/singletons.h"

class LoginRegistMgr : public Singleton<LoginRegistMgr> {
public:
    LoginRegistMgr();

    void InitLoginRegist(const std::string& data);  // from the answer of a login; opens the home page
    void DeleteMyUserInfoGameStatic();              // ends it everywhere; opens the home page
    bool IsMyUserInfoGameStatic() const { return GameStatic::IsLogin; }

    static inline std::string uid;  // the server's, for what this device keeps of each user apart
    static void keepUid(const std::string& id);

    static void openHome();  // the flat or the 3D one
};
