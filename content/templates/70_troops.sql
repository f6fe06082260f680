-- A chain of side tasks, whose manuals go some way towards the next advance.
WITH Steps(stage, reward) AS (VALUES
    (2, '1,2201,4'), (3, '1,2201,8'), (4, '1,2202,4'), (5, '1,2202,8'), (6, '1,2203,5'), (7, '1,2203,10'))
INSERT INTO TaskTemp (tempID, Tasktype, level, previous, title, "describe", goal, conditionOne, reward, addPlayerExp, jumpUI)
SELECT 2199 + stage, 2, 8, iif(stage = 2, 0, 2198 + stage), '百炼成钢·' || substr('一二三四五六', stage - 1, 1),
       '任意部队进阶到第' || stage || '阶', 'troopAdvance', stage, reward, 40 * (stage - 1) * (stage - 1), 103
FROM Steps ORDER BY stage;
