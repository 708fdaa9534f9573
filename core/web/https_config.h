#pragma once
// The servers and what they are asked for. An address is a base and a path, put together when the request is
// made: HttpsConfig::FormalUrl + HttpsConfig::BeginTrain.
#include <string>

struct HttpsConfig {
    // Bases. They lead to the local server until readServers() finds others.
    static std::string FormalUrl;  // the app server in use: the development server, until the start decides
    static std::string OnlineFormalUrl;  // the app server for everybody
    static std::string LocalFormalUrl;   // the development server
    static std::string ComFormalUrl;     // second host: clicks, forms, cases
    static std::string ResourceUrl;      // content server
    static std::string FallbackUrl;      // a second one with the same folders
    static std::string FormClientLog;    // takes error logs
    static std::string TokenGetUidUrl;   // the parents' pages; the user's id follows "?appUid="
    static std::string OfficialWebsiteUrl;
    static std::string OffOpenDouYInUrl;  // a live stream
    static std::string ClassicCaseSign;   // lets the app see the second host's cases; never logged

    // Called once by the app. Reads the file that the environment variable EYES_SERVERS names, else
    // servers.json in the app's content: {"OnlineFormalUrl": "https://…", …}. "certificate" is a file to
    // trust beside the system's own authorities.
    static void readServers();

    // On the content server.
    static constexpr const char* RasterAnimator = "/Resources/TextAsset/RasterAnimator/";
    static constexpr const char* AgreementPolicy = "/Resources/TextAsset/AgreementPolicy/";
    static constexpr const char* AssetBundleList =
        "{0}/TextAsset/Other/{1}.txt";                                       // ResourceUrl, AssetBundleText
    static constexpr const char* AssetBundles = "{0}/AssetBundle/{1}/{2}/";  // and the platform's name
    static constexpr const char* RestPicture = "/Resources/Texture/休息一下.jpg";
    static constexpr const char* RestBegins = "/AudioPlayer/VoiceTip/开始休息.mp3";
    static constexpr const char* RestEnds = "/AudioPlayer/VoiceTip/休息结束.mp3";

    // Training host.
    static constexpr const char* SystemMaintenance = "/statistics/systemMaintenance";
    static constexpr const char* PreparationBeforeTrain = "/appUser/preparationBeforeTrainDetail";
    static constexpr const char* BeginTrain = "/appUser/beginTrain";
    static constexpr const char* KeepTime = "/appUser/keepTime";
    static constexpr const char* EndTrain = "/appUser/endTrain";
    static constexpr const char* AddDevicesInfo = "/appUser/addDevicesInfo";
    static constexpr const char* SaveTraiLog = "/appUser/saveTrainingRecordLog";

    // Courses.
    static constexpr const char* Course = "/appUser/course";
    static constexpr const char* GameDescription = "/appUser/gameDescription";
    static constexpr const char* AwaitChangeCourseList = "/appUser/awaitChangeCourseList";
    static constexpr const char* ChangeCourse = "/appUser/changeCourse";
    static constexpr const char* CheckCurrentGameResource = "/appUser/checkCurrentGameResource";

    // Login and account.
    static constexpr const char* CaptchaLogin = "/center/unlogin/captchaLogin";
    static constexpr const char* AccountPasswordLogin = "/center/unlogin/accountPasswordLogin";
    static constexpr const char* ModifyPassword = "/center/unlogin/modifyPassword";
    static constexpr const char* SendCode = "/center/unlogin/sendCode";
    static constexpr const char* AddLeaveMessage = "/appUser/addLeaveMessage";
    static constexpr const char* UserWriteOff = "/center/login/userWriteOff";
    static constexpr const char* UpdateUserInfoNew = "/center/login/updateUserInfoNew";

    // Home, mall, service page.
    static constexpr const char* HomePage = "/appUser/homeNew";
    static constexpr const char* VisionQwSend = "/appUser/visionQwSend";
    static constexpr const char* MemberProductList = "/mall/memberProductList";
    static constexpr const char* ProductCounterpartPay = "/mall/productCounterpartPay";
    static constexpr const char* UnificationCreateOrder = "/order/unificationCreateOrder";
    static constexpr const char* OrderPage = "/order/orderPage";
    static constexpr const char* GetOrderStatus = "/order/getOrderStatus";
    static constexpr const char* GetGzhQrcodeUrl = "/wxtoken/getGzhQrcodeUrl";
    static constexpr const char* VideoTreasury = "/statistics/videoTreasury/list";

    // Training modes.
    static constexpr const char* Module = "/appUser/module";
    static constexpr const char* TopicGame = "/appUser/choose/TopicGame";
    static constexpr const char* TopicGameList = "/appUser/topicGameList";
    static constexpr const char* SuperimposingFullPupup = "/appUser/training_protocols_training_list";
    static constexpr const char* TrainCoursePage = "/appUser/train_course_per_page";
    static constexpr const char* CourseCollections = "/appUser/course_collections_operator";
    static constexpr const char* ValidCardRedemption = "/appUser/validCardRedemption";
    static constexpr const char* ResetCardRedemption = "/appUser/resetCardRedemption";

    // Early education, VR hall, drill.
    static constexpr const char* EducationCourse = "/appUser/openCourseList";
    static constexpr const char* PreschoolClassroom = "/appUser/preschoolClassroom";
    static constexpr const char* PetCoursePark = "/appUser/coursePark";
    static constexpr const char* VRCourseList = "/appUser/vrCourseList";
    static constexpr const char* VROperator = "/appUser/vrOperator";
    static constexpr const char* AddHyperopiaQuantitativeData = "/appUser/addHyperopiaQuantitativeData";

    // Pet park, tasks, rewards.
    static constexpr const char* BgSkin = "/appUser/bgSkin";
    static constexpr const char* BgSkin3d = "/appUser/bgSkin3d";
    static constexpr const char* UpdateUserInfo = "/center/login/updateUserInfo";
    static constexpr const char* ParkLevelInformation = "/appUser/parkLevelInformation";
    static constexpr const char* TypeDefaultSkin = "/appUser/typeDefaultSkin";
    static constexpr const char* SkinList = "/appUser/skinList";
    static constexpr const char* ChangeSkin = "/appUser/changeSkin";
    static constexpr const char* HelloContentCallOnId = "/appUser/helloContentCallOnId";
    static constexpr const char* SayHello = "/appUser/sayHello";
    static constexpr const char* GoOtherUidInteract = "/appUser/goOtherUidInteract";
    static constexpr const char* SayHelloList = "/appUser/sayHelloList";
    static constexpr const char* UserPetInteraction = "/appUser/userPetInteraction";
    static constexpr const char* LoveList = "/appUser/loveList";
    static constexpr const char* CollectHearts = "/appUser/collectHearts";
    static constexpr const char* PetMarketHome = "/appUser/petMarketHome";
    static constexpr const char* PetMarketMedal = "/appUser/activityStarMedalListGuest";
    static constexpr const char* PetWearMedal = "/appUser/wearMedal";
    static constexpr const char* StarWearMedal = "/appUser/wearMedal";
    static constexpr const char* PetStarRecords = "/appUser/starRecords";
    static constexpr const char* PetAllTask = "/appUser/allTask";
    static constexpr const char* PetDailyCheckIn = "/appUser/dailyCheckIn";
    static constexpr const char* PetTaskReceive = "/appUser/taskReceive";
    static constexpr const char* PetLuckDraw = "/appUser/luckDraw";
    static constexpr const char* PetNewCourse = "/appUser/newCourse";
    static constexpr const char* PetCourseBuy = "/appUser/courseBuying";
    static constexpr const char* PetDailyTrain = "/appUser/dailyTraining";
    static constexpr const char* PetRegularTasks = "/appUser/regularTasks";
    static constexpr const char* PetImgCollection = "/appUser/imgCollection";

    // Of the second host.
    static constexpr const char* ClassicCase = "/app/classicCaseList";
    static constexpr const char* GeneralClickLog = "/app/generalClickLog";
    static constexpr const char* FromSubmitInfo = "/app/fromSubmitInfo";
};
