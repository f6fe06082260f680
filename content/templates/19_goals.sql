-- The tables of tasks and achievements. Each feature adds its own rows, with ids of its range (docs/ids.md).

-- `Tasktype`: 1 main line, 2 side task, 3 daily. A task opens at `level` once `previous` is claimed, and is finished
-- when its `goal` (server/Game/Goals.h) reaches `conditionOne`. Its button leads to the stage `jump`
-- ("big chapter,chapter,stage id") or else to the screen `jumpUI`. `isJumpUI` 1 opens the task list when it is finished.
CREATE TABLE TaskTemp (
    tempID INTEGER PRIMARY KEY, Tasktype INTEGER, level INTEGER DEFAULT 1, previous INTEGER DEFAULT 0,
    title TEXT, "describe" TEXT, goal TEXT, subject INTEGER DEFAULT 0, conditionOne INTEGER, conditionTwo INTEGER DEFAULT 0,
    reward TEXT, addPlayerExp INTEGER, jump TEXT DEFAULT '', jumpUI TEXT DEFAULT '', isJumpUI INTEGER DEFAULT 0,
    corn INTEGER AS (Tasktype), conditionID TEXT AS (goal)
);

-- What a text says in place of a target's number: a commander's rank has a title.
CREATE TEMP TABLE TargetName AS
SELECT DISTINCT 'rank' AS goal, pingJie AS target, pingJieName AS name FROM ZhiHuiGuanJinJieTemp;

-- Side tasks of rising targets, at most nine, with the ids after `base`. Each opens with the claim of the one before.
-- The reward is `reward` with `amount` times the step; `screen` is the `jumpUI`.
CREATE TEMP TABLE TaskChain (
    base INTEGER, level INTEGER, title TEXT, before TEXT, after TEXT, goal TEXT, targets TEXT,
    reward TEXT, amount INTEGER, screen INTEGER
);

-- `goal`, `subject` and `conditionOne` are as in TaskTemp. `name` is the title granted, if any. `reward2` is a bonus
-- "1,attribute,thousandths,0" or an award "2,type,id,count". Of the bonuses to one attribute only the largest counts.
CREATE TABLE ChengJiu (
    tempID INTEGER PRIMARY KEY, type INTEGER, title TEXT, "describe" TEXT, icons TEXT,
    goal TEXT, subject INTEGER, conditionOne INTEGER, conditionTwo INTEGER DEFAULT 0,
    reward TEXT, reward2 TEXT, rewardPoints INTEGER, name TEXT, attributeType INTEGER, attributeNumber INTEGER
);

-- Achievements come in lines of three tiers, bronze, silver and gold, with the ids after `base`. The last two may grant
-- titles. The line raises an attribute by some thousandths, or gives fragments of a troop, or neither. Its pictures are
-- `achievement/ICON_1.png` to `_3.png`.
CREATE TEMP TABLE AchievementLine (
    base INTEGER, type INTEGER, title TEXT, before TEXT, after TEXT, goal TEXT, subject INTEGER, targets TEXT,
    icon TEXT, attribute INTEGER, troop INTEGER, silver TEXT, gold TEXT
);
