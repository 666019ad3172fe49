/*
 * Turns one built-in text, in which words and captions alternate, into a dictionary that All
 * offers for reading. Read does this a single time, when the class is initialised, and nothing
 * here changes the result afterwards. Field names are not taken apart here: whoever asks must
 * split a name into words first and look up each one in the spelling of the table. A word that is
 * not listed has no entry, so a lookup has to allow for that.
 */
namespace Client;

/// <summary>What drafted windows write on their controls, by the words of the field names: English, or Chinese in Latin letters.</summary>
internal static class Captions
{
    /// <summary>
    /// Each word is followed by its caption, with white space between them; line breaks mean
    /// nothing more than a space. A caption therefore cannot contain a space itself. Leaving one
    /// out shifts all pairs behind it: "buy sell 出售 unsell" would make "sell" the caption of "buy"
    /// and "unsell" that of 出售. Keys are in lower case, and variants such as cancel and cancal are
    /// separate keys, so changing the spelling of one takes the caption from the fields that use
    /// it.
    /// </summary>
    private const string Words = """
        xingyun 幸運 lucky 幸運 register 註冊 reg 註冊 heal 治療 assist 輔助 assis 輔助 war 戰爭 order 戰令 mult 多個 break 拆分 roll 滾動 radio 公告 warehouse 倉庫 manual 圖鑑 daily 每日 remote 遠程 sweep 掃蕩 wenhao 說明 rright 右
        btn 確定 button 確定 ok 確定 yes 確定 no 取消 cancel 取消 cancal 取消 quxiao 取消 confirm 確認 close 關閉 guanbi 關閉 back 返回 return 返回 fanhui 返回
        save 保存 baocun 保存 set 設定 setting 設定 shezhi 設定 reset 重置 chongzi 重置 start 開始 end 結束 stop 停止 pause 暫停 continue 繼續 jixu 繼續
        get 領取 receive 領取 received 已領取 geted 已領取 lingqu 領取 linqu 領取 lqu 領取 reward 獎勵 jiangli 獎勵 gift 禮物 liwu 禮物
        add 增加 plus 增加 sub 減少 subtract 減少 del 刪除 delete 刪除 remove 移除 clear 清除 qingchu 清除 use 使用 select 選擇 choose 選擇 open 開啟 show 顯示
        hide 隱藏 look 查看 chakan 查看 see 查看 watch 觀戰 go 前往 goto 前往 qianwang 前往 enter 進入 exit 離開 out 退出 leave 離開 join 加入 jion 加入
        buy 購買 sell 出售 unsell 下架 shop 商店 store 商店 goshop 前往商店 pay 儲值 recharge 儲值 topup 儲值 chongzhi 儲值 exchange 兌換 trading 交易 trade 交易
        price 價格 pice 價格 jiage 價格 cost 花費 money 金錢 huobi 貨幣 gold 金幣 diamond 鑽石 denar 鑽石 dener 鑽石 stone 石幣 score 積分 jifen 積分 medal 勳章
        send 發送 fasong 發送 fabu 發佈 submit 提交 tijiao 提交 request 申請 apply 申請 applied 已申請 agree 同意 accept 接受 refuse 拒絕 disagree 拒絕 invite 邀請 invita 邀請 invitation 邀請
        sort 整理 zhengli 整理 paixu 排序 refresh 刷新 shuaxin 刷新 shuax 刷新 search 搜尋 find 尋找 input 輸入 random 隨機 all 全部 other 其他 more 更多 normal 普通 fast 快速
        auto 自動 zidong 自動 lock 鎖定 unlock 解鎖 change 更換 switch 切換 swicth 切換 qiehuan 切換 jiaohuan 交換 next 下一個 left 左 right 右 up 上 down 下 top 頂部
        create 創建 make 製作 combin 合成 combine 合成 compose 合成 synthesis 合成 learn 學習 install 安裝 upgrade 升級 levelup 升級 qianghua 強化 qinghua 強化 melt 熔煉 melted 熔煉 refining 精煉
        transfer 傳送 map 地圖 smallmap 小地圖 world 世界 local 本地 private 私聊 system 系統 team 隊伍 newteam 隊伍 fastteam 快速組隊 friend 好友 firend 好友 chat 聊天 liaotian 聊天 message 訊息 msg 訊息
        mail 郵件 email 郵件 newemail 新郵件 fujian 附件 news 新聞 newspaper 戰報 zhanbao 戰報 notice 公告 announcement 公告 gonggao 公告 log 記錄 rizhi 日誌 jilu 記錄 history 歷史
        role 角色 player 玩家 head 頭像 icon 圖示 name 名稱 names 名稱 title 標題 id 編號 level 等級 lv 等級 lev 等級 leval 等級 exp 經驗 vip 貴賓 sex 性別 color 顏色
        hp 生命 mp 魔力 atk 攻擊 atc 攻擊 attack 攻擊 gongji 攻擊 def 防禦 defence 防禦 fangyu 防禦 agi 敏捷 aig 敏捷 agile 敏捷 speed 速度 vitality 體力 strength 力量 stamina 耐力
        earth 地 water 水 fire 火 wind 風 attr 屬性 attrs 屬性 element 屬性 point 點數 allpoint 剩餘點數 power 戰力 fight 戰鬥 battle 戰鬥 defend 防守 skill 技能 skills 技能 ability 能力 growth 成長
        pet 寵物 pets 寵物 congwu 寵物 chongwu 寵物 ride 坐騎 qicong 騎寵 equip 裝備 equipment 裝備 gem 寶石 rune 銘文 inscription 銘文 item 道具 items 道具 wuping 道具 bag 背包 knapsack 背包 depot 倉庫 cangku 倉庫 changku 倉庫
        num 數量 number 數量 count 次數 cishu 次數 has 擁有 need 需要 remaining 剩餘 max 最大 min 最小 average 平均 value 數值 total 總計 progress 進度 jindu 進度 stage 階段 round 回合 bout 回合
        time 時間 starttime 開始時間 endtime 結束時間 day 天數 today 今日 date 日期 now 目前 dangqian 目前 state 狀態 status 狀態 type 類型 size 大小 page 頁 info 資訊 infos 資訊 details 詳情 detail 詳情 des 說明 desc 說明 explain 說明 shuoming 說明 help 說明 tips 提示 tip 提示 tishi 提示
        task 任務 renwu 任務 taskname 任務 activity 活動 active 活躍 signin 簽到 question 問答 entrust 委託 xuanshang 懸賞 achievement 成就 rank 排行 paihang 排行 billboard 排行榜 pk 對戰 peakpk 巔峰對戰 challenge 挑戰
        family 家族 famly 家族 guild 家族 jiazu 家族 familyname 家族 members 成員 member 成員 manor 莊園 contribution 貢獻 depotfamily 家族倉庫 fame 聲望 shengwang 聲望 boss 首領 monster 怪物
        lottery 抽獎 choujiang 抽獎 prize 獎品 jiangchi 獎池 card 卡牌 poker 牌局 kanpai 看牌 liangpai 亮牌 touzhu 下注 xiazhu 下注 jiazhu 加注 nojiazhu 不加注 double 加倍 fanbei 翻倍 zhunbei 準備 zunbei 準備 big 大 small 小 one 一次 ten 十次
        login 登入 loginout 登出 logout 登出 account 帳號 password 密碼 server 伺服器 svr 伺服器 platform 平台 version 版本 language 語言 agreement 協議 phone 手機 shouji 手機 yzm 驗證碼 code 代碼
        sound 聲音 music 音樂 graphics 畫面 weather 天氣 fps 幀率 showname 顯示名稱 shielding 屏蔽 black 黑名單 blacklist 黑名單 emoji 表情 emj 表情 biaoqing 表情 expression 表情 mic 語音 channel 頻道 pingdao 頻道
        face 表情 body 身體 skin 外觀 makeup 裝扮 aura 光環 wing 翅膀 hair 髮型 action 動作 effect 特效 photo 拍照 video 錄影 replay 重播 huifang 重播 live 直播
        popup 視窗 box 盒子 menu 選單 list 列表 home 主畫面 functions 功能 function 功能 loading 載入 update 更新 download 下載 check 檢查 input 輸入 common 共用 new 新增 guide 指引 currency 貨幣 fly 飛行
        buyall 全部購買 yijia 議價 refuseall 全部拒絕 sellall 全部出售 rename 改名 changename 改名 editor 編輯 edit 編輯 xiugai 修改 expansion 擴充 feed 餵食 weiyang 餵養 nourish 滋養 arrest 捕捉 zhuachong 捕捉 catch 捕捉
        recover 恢復 revive 復活 rebirth 轉生 zhuansheng 轉生 trans 轉生 fusion 融合 xisui 洗髓 save1 保存 cash 現金 cheque 支票 bourse 交易所 jys 交易所 auction 拍賣 booth 攤位 release 放生 diuqi 丟棄 diss 解散 disboard 解散 dimoss 解散
        away 離開 call 召喚 afk 掛機 waigua 掛機 fishing 釣魚 dig 挖掘 mining 挖礦 plant 種植 cook 烹飪 pass 通行 tria 試用 win 勝利 lose 失敗 draw 抽取 spin 轉動 star 星級 grade 評級 baoming 報名 signup 報名
        """;

    /// <summary>
    /// Words is a constant, so it is ready when this initialiser runs, wherever the two stand in
    /// the class. An exception in Read would surface at the first use of the class, as a
    /// TypeInitializationException.
    /// </summary>
    public static IReadOnlyDictionary<string, string> All { get; } = Read();

    private static Dictionary<string, string> Read()
    {
        // A null separator splits at any white space, and dropping the empty entries swallows line
        // ends and repeated blanks, which would otherwise count as words and upset the pairing.
        var words = Words.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        var captions = new Dictionary<string, string>();
        // Goes in steps of two: words 0 and 1 make xingyun and 幸運, words 2 and 3 make lucky and
        // 幸運. The number of words has to be even, or the last step reads past the end. Assigning
        // by index lets a word occur twice, as "input" does, with the later caption winning; Add
        // would throw there.
        for (var i = 0; i < words.Length; i += 2)
            captions[words[i]] = words[i + 1];
        return captions;
    }
}
