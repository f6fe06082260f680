-- The tables of stages, and of the enemy armies of their battles. Each feature adds its own rows.

-- A position is a monster "7", an even choice "7|8", or "7|9,2,30": with a chance of 30 the runaway 9, which flees
-- after 2 rounds, in place of 7. Each may have a size in per cent and a tint "red,green,blue".
CREATE TABLE GuanKaBOSS (
    bossID INTEGER, bossName TEXT, bossLevel INTEGER, bossCamp INTEGER DEFAULT 1,
    bossPosition INTEGER, bloodNumber INTEGER DEFAULT 1,  -- the boss's slot, and its HP bars
    whetherMissCrit INTEGER DEFAULT 1,                    -- 0: every hit lands and none is critical
    playerScene TEXT DEFAULT 'plain', MonsterScene TEXT DEFAULT 'plain',
    Thearticlefalls TEXT, EscapeBlameGold INTEGER,        -- the award and the coins that the runaway carries
    position1 TEXT, position2 TEXT, position3 TEXT, position4 TEXT, position5 TEXT, position6 TEXT,
    position7 TEXT, position8 TEXT, position9 TEXT,
    position1_scale INTEGER, position2_scale INTEGER, position3_scale INTEGER, position4_scale INTEGER,
    position5_scale INTEGER, position6_scale INTEGER, position7_scale INTEGER, position8_scale INTEGER,
    position9_scale INTEGER,
    position1_color TEXT, position2_color TEXT, position3_color TEXT, position4_color TEXT, position5_color TEXT,
    position6_color TEXT, position7_color TEXT, position8_color TEXT, position9_color TEXT
);

CREATE TABLE GuanKaTemp (
    tempID INTEGER, name TEXT,
    bigChapterID INTEGER, chapter INTEGER, chapterID INTEGER, guanKa INTEGER,
    guanKaDiff INTEGER DEFAULT 1,  -- 1 normal, 2 elite, 3 a boss chapter
    opensAfter INTEGER,            -- the stage that must be passed first: 0 for none, -1 never opens, empty for the id before its own.
                                   -- An elite chapter opens with every star of its big chapter instead
    afterGuanka TEXT,              -- the stages shown once it is passed
    building TEXT, TVPicture INTEGER, monsterID INTEGER,
    levelLimit INTEGER DEFAULT 1, decTiLi INTEGER DEFAULT 6, numberLimit INTEGER DEFAULT 99,
    mapType INTEGER,               -- 4 and 6: a battle against the army `winDemand`; others: a tactical map
    winCondition INTEGER DEFAULT 1, winDemand TEXT, loseCondition INTEGER DEFAULT 1, loseDemand TEXT,
    biggestRound INTEGER DEFAULT 20,
    mapID TEXT, oil INTEGER, oilBOSS INTEGER, guanKaWeather INTEGER DEFAULT 1, greasyWeather INTEGER DEFAULT 0,
    evaluationConditions TEXT DEFAULT '1|7|3', evaluationParameters TEXT DEFAULT '1|1|8',
    addPlayerExp INTEGER, addSoldierExp INTEGER, addMoney INTEGER,
    mayReward TEXT,                -- the awards from which the three lucky cards are drawn
    intervalHour INTEGER, recoveryMoney INTEGER  -- the stage's tax, if it yields one
);

-- What features add to the campaign's rewards; 80_stage_rewards.sql puts it in. `chest` is 1 to 3.
CREATE TEMP TABLE StageDrop (stageID INTEGER, award TEXT);
CREATE TEMP TABLE ChestGift (chapterID INTEGER, chest INTEGER, award TEXT);
