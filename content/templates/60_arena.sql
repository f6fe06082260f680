-- The arena's settings, in one row.
CREATE TABLE PaiWeiSaiTemp (
    winReward TEXT, failReward TEXT  -- the merit for a challenge, as one award each
);
INSERT INTO PaiWeiSaiTemp (winReward, failReward) VALUES ('6,3,20', '6,3,10');
