-- What a number stands for that the older reveal of a draw gets in place of an award: `rewardLibraryTwo` holds those of
-- a single draw that was opened for it.
CREATE TABLE rewardLibrary (tempID INTEGER PRIMARY KEY, reward TEXT);
INSERT INTO rewardLibrary VALUES (1, '11,102,1'), (2, '13,131,10'), (3, '1,8002,2'), (4, '1,2201,5');

CREATE TABLE rewardLibraryTwo (tempID INTEGER PRIMARY KEY, reward TEXT);
INSERT INTO rewardLibraryTwo VALUES (1, '11,133,1'), (2, '1,8003,1'), (3, '1,2000,2');
