# Pictures that cover everything below them are shown from a JPEG, which takes a fifth of the
# room and of the time to read. The PNG that it is made from isn't installed.
set(BACKDROPS "UIResource/((场景|副本背景|战场/远景|战场/地色)/.*|结算/归山|射击/灯会|队列/校场|星图/天|UI素材/人物纸)[.]png$")
