-- Skill books and the passive skills that they teach.
CREATE TEMP TABLE Book (number INTEGER, skill TEXT, motif TEXT, lesson TEXT);
INSERT INTO Book VALUES
    (1, '野外伪装', 'smoke',  '枝叶和泥巴，是最便宜的护甲。'),
    (2, '构筑工事', 'shield', '停下来的第一件事，永远是挖坑。'),
    (3, '急行军',   'tread',  '靴子系紧，天亮之前赶到。'),
    (4, '沉着瞄准', 'snipe',  '数到三，再扣扳机。'),
    (5, '战地号令', 'bugle',  '听见号声，就知道该往哪里去。');

INSERT INTO SkillTemp (tempID, name, img, level, goodsQuality, fireType, skillDesc, number, skillType, fireTimes, attackNumber)
SELECT 1900 + number, skill, motif || '.png', 1, 3, 2, lesson, '', 2, 1, 1 FROM Book;

-- No shop has them, and no stage.
INSERT INTO SpecialTemp (tempID, name, goodsQuality, saleValue, childType, useType, abilities, description, getWay, getWayID)
SELECT 8500 + number, '《' || skill || '》', 3, 300, 1, 1, '(7,0,0,0,' || (1900 + number) || ')',
       '教会一支部队被动技能“' || skill || '”。', '暂未放出', '' FROM Book;
DROP TABLE Book;
